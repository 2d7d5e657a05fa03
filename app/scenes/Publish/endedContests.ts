import {showToast} from '@/app/components/overlays/Toast';
import {getStore} from '@/app/services/currentStore';
import {bind} from '@/packages/common/Container';
import {outcome} from '@/packages/common/outcome';
import {fetchActivityInfo} from '@/packages/content/actions';
import {feedById} from '@/packages/content/model/feed/lookups';
import {activeUserId} from '@/packages/user/selectors/session';
import {contributionOf, isSameGroup} from './contributions';

/** Those that a text didn't have before. */
export const newlyGiven = (ctrbTags: string[], before: string[]) =>
  ctrbTags.filter(tag => !before.some(held => isSameGroup(held, tag)));

/**
 * An article that is public already may be given a contest that has ended meanwhile: it takes no part, and its author
 * hears of it. Answers the contests that run.
 */
export async function tellEnded(feedId: string | undefined, ctrbTags: string[]): Promise<string[]> {
  const {dispatch, getState} = getStore();
  const contests = ctrbTags.map(contributionOf).filter(({kind}) => kind === 'activity');
  // the contest's page shows this answer, too
  const asked = {userId: activeUserId(getState()), includeMyContributeCnt: true, noCache: true};
  const running = await Promise.all(
    contests.map(async ({id: groupId}) => {
      const result = await outcome(bind(fetchActivityInfo, dispatch), {...asked, groupId});
      // without its announcement it has ended, too; when nothing is known, nothing is said
      return result.ok ? result.value?.status === 'activated' : undefined;
    }),
  );
  // what became private and public again is still in its old contests
  const {postedGroups} = feedById(getState(), feedId);
  if (contests.some(({id}, index) => running[index] === false && !postedGroups.includes(id))) {
    showToast({text: '投稿失败'});
  }
  return contests.filter((_, index) => running[index]).map(({id}) => id);
}
