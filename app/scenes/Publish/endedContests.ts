import {showToast} from '@/app/components/overlays/Toast';
import {getStore} from '@/app/services/currentStore';
import {bindActionCreator} from '@/packages/common/Container';
import {outcome} from '@/packages/common/outcome';
import {fetchActivityInfo} from '@/packages/content/actions';
import {feedById} from '@/packages/content/model/feed/lookups';
import {activeUserId} from '@/packages/user/selectors/session';
import {isSameGroup, parseContribution} from './contributions';

/** The tags whose groups aren't in `before`. */
export const addedTags = (ctrbTags: string[], before: string[]) =>
  ctrbTags.filter(tag => !before.some(held => isSameGroup(held, tag)));

/**
 * Shows a toast if one of these contests has ended, because it no longer accepts the article. Returns the ids of the
 * running contests.
 */
export async function warnOfEndedContests(feedId: string | undefined, ctrbTags: string[]): Promise<string[]> {
  const {dispatch, getState} = getStore();
  const contests = ctrbTags.map(parseContribution).filter(({kind}) => kind === 'activity');
  // `includeMyContributeCnt` isn't needed here, but the contest's page shows the same stored response
  const asked = {userId: activeUserId(getState()), includeMyContributeCnt: true, noCache: true};
  const running = await Promise.all(
    contests.map(async ({id: groupId}) => {
      const result = await outcome(bindActionCreator(fetchActivityInfo, dispatch), {...asked, groupId});
      // there is no value if the contest's announcement was deleted: the contest then counts as ended. After a failed
      // request its status is unknown, so no toast appears.
      return result.ok ? result.value?.status === 'activated' : undefined;
    }),
  );
  // an article that entered a contest before its end still takes part
  const {postedGroups} = feedById(getState(), feedId);
  if (contests.some(({id}, index) => running[index] === false && !postedGroups.includes(id))) {
    showToast({text: '投稿失败'});
  }
  return contests.filter((_, index) => running[index]).map(({id}) => id);
}
