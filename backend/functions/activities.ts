import type {PlatesOrActivities} from '@/packages/common/contract/activities';
import type {Context} from '../context';
import type {Row} from '../database';
import {requireGroup, requireManager, requireOwner} from '../groups/members';
import {placementsInGroup} from '../groups/placements';
import {rawGroup} from '../groups/responses';
import {pageWithMinSize, sortHighestFirst, sortNewestFirst} from '../paging';
import {pick} from '../pick';
import {isAuthor, isPublic, shownAuthor, visibleFeedsOf} from '../writing/access';
import {activitiesOf, isMeantFor, isRunning, rawActivity} from '../writing/activities';
import {feedCounts, reviewsOf} from '../writing/counts';
import {removeActivity} from '../writing/removal';
import {feedRecordData, rawFeed} from '../writing/responses';
import {userWithDetail} from '../writing/userDetails';
import type {Handlers} from './handlers';

type Group = Row<'Group'>;

const rawGroupList = (context: Context, groups: Group[]): PlatesOrActivities => ({
  groupList: groups.map(group => rawGroup(context, group)),
  plateList: groups.map(({objectId}) => ({groupId: objectId})),
});

/** Running activities first, then the ended ones, latest end first. */
function activities(context: Context, which: 'all' | 'running' | 'ended'): Group[] {
  const all = sortNewestFirst(context.db.find('Group', {subType: 'activity'})).filter(group =>
    isMeantFor(context, group),
  );
  const running = which === 'ended' ? [] : all.filter(isRunning);
  const ended = which === 'running' ? [] : all.filter(group => !isRunning(group));
  return [...running, ...sortHighestFirst(ended, ({endTime = ''}) => endTime)];
}

function contributed({db}: Context, group: Group) {
  return placementsInGroup(db, group).map(({content, createdAt}) => ({
    feed: db.getOrThrow('Feed', content),
    contributedAt: createdAt,
  }));
}

export const activityFunctions = {
  wexaFetchPlateList_v3_0(_, context) {
    const plates = context.db.find('Group', {subType: 'plate'});
    const category = (name: string, isTeacherPlate: boolean) => ({
      name,
      datas: plates
        .filter(plate => Boolean(plate.isTeacherPlate) === isTeacherPlate)
        .map(({objectId, name: plateName}) => ({groupId: objectId, plateName})),
    });
    return {
      groupList: rawGroupList(context, plates).groupList,
      plateList: {student: category('学生版块', false), teacher: category('教师版块', true)},
    };
  },

  wexaGetRecommendPlates: (_, context) => rawGroupList(context, context.db.find('Group', {subType: 'plate'})),

  wexaFetchActivityList: (_, context) => rawGroupList(context, activities(context, 'running')),

  wexaFetchActivityList_v3_3({expiredFlag, ...paging}, context) {
    const groups = activities(context, expiredFlag ? 'ended' : 'all');
    return {...rawGroupList(context, pageWithMinSize(groups, paging)), totalCnt: groups.length};
  },

  wexaFetchActivityInfo({groupId}, context) {
    const stored = requireGroup(context.db, groupId, 'activity');
    // an activity that would refuse the caller's articles is shown as ended
    const group = isMeantFor(context, stored) ? stored : {...stored, status: 'expired' as const};
    return {baseInfo: rawGroup(context, group), detailInfo: rawActivity(context, group)};
  },

  wexaFetchActivityFeeds({groupId, reviewStatus = 'all', sortBy, sortOrder, ...paging}, context) {
    const {db} = context;
    const all = contributed(context, requireGroup(db, groupId, 'activity'));
    const isReviewed = (feedId: string) => reviewsOf(db, feedId).length > 0;
    const chosen = all.filter(
      ({feed}) => reviewStatus === 'all' || isReviewed(feed.objectId) === (reviewStatus === 'done'),
    );
    const ranked =
      sortBy === 'comprehensiveScore'
        ? sortHighestFirst(chosen, ({feed}) => feedCounts(db, feed).comprehensiveScore)
        : chosen;
    return {
      datas: pageWithMinSize(sortOrder === 'asc' ? [...ranked].reverse() : ranked, paging).map(
        ({feed, contributedAt}) => ({
          ...rawFeed(context, feed),
          creator: userWithDetail(context, shownAuthor(context, feed)),
          contributedAt,
        }),
      ),
      totalCnt: chosen.length,
      ctrbUserCnt: new Set(all.map(({feed}) => feed.creator)).size,
    };
  },

  wexaFetchMyContributeList({groupId, queryType: _, ...paging}, context) {
    const own = contributed(context, requireGroup(context.db, groupId, 'activity')).filter(({feed}) =>
      isAuthor(context, feed),
    );
    return {
      feedList: pageWithMinSize(own, paging).map(({feed, contributedAt}) => ({
        ...feedRecordData(context, feed),
        contributedAt,
      })),
      totalCnt: own.length,
    };
  },

  wexaFetchUserActivities({userId, ...paging}, context) {
    const groups = activitiesOf(context.db, visibleFeedsOf(context, userId).filter(isPublic)).filter(group =>
      isMeantFor(context, group),
    );
    return {data: pageWithMinSize(groups, paging).map(group => rawGroup(context, group)), totalCnt: groups.length};
  },

  /** Ignores the `feedId` in the request, which could be another author's article. */
  wexaDeleteActivity({groupId}, context) {
    const {db} = context;
    requireGroup(db, groupId, 'activity');
    removeActivity(db, requireOwner(context, groupId));
    return {};
  },

  wexaUpdateGroupActivityInfo({groupId, groupInfo}, context) {
    requireGroup(context.db, groupId, 'activity');
    requireManager(context, groupId);
    const changes = pick(groupInfo, ['name', 'desc', 'coverImage', 'endTime']);
    return rawGroup(context, context.db.update('Group', groupId, changes));
  },
} satisfies Handlers;
