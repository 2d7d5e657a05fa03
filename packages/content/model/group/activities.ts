import {fromJS, is, Map} from 'immutable';
import type {Handlers} from '@/packages/common/actions';
import {addPage} from '@/packages/common/paging';
import {parsePublishGroups} from '../records/group/ActivityInfo';
import type {ActivityFeeds, GroupState} from '../records/group/GroupState';
import {itemsOf} from '../utils/listHelpers';
import {changeGroup, objectOrEmpty} from './change';
import {activityFeedsKey, isActivityFeedsKey, plateStateKey} from './keys';

const NO_FEEDS: ActivityFeeds = {feedInfos: []};

const changeFeeds = (state: GroupState, key: string, change: (feeds: ActivityFeeds) => ActivityFeeds): GroupState =>
  state.update('activityFeedsById', activities => activities.set(key, change(activities.get(key) ?? NO_FEEDS)));

const withoutFeed = (stored: ActivityFeeds, feedId: string): ActivityFeeds => {
  const feedInfos = stored.feedInfos.filter(info => info.feedId !== feedId);
  const isListed = feedInfos.length < stored.feedInfos.length;
  return isListed ? {...stored, totalCnt: (stored.totalCnt ?? 0) - 1, feedInfos} : stored;
};

export const plateAndActivityHandlers: Handlers<GroupState> = {
  SET_PLATE_LIST: (state, {plateType, plateList, expiredFlag}) =>
    state.updateIn(['plateList', plateType, plateStateKey(expiredFlag)], stored => {
      const plates = fromJS(objectOrEmpty(plateList));
      return is(stored, plates) ? stored : plates;
    }),

  ADD_ACTIVITY_INFO: (state, {groupId, activityInfo}) =>
    state.set('activityInfoById', Map([[groupId, objectOrEmpty(activityInfo)]])),

  UPDATE_ACTIVITY_INFO: (state, change) => {
    // the user signs out: the next user must not see his contributions
    if (change.clearMyContributeList) {
      return state.remove('activityInfoById').remove('contributeListById');
    }
    const {groupId} = change;
    const stored = groupId && state.activityInfoById.get(groupId);
    if (!stored) return state;
    const info = {...stored};
    if (change.isUpdateMyContributeCnt) info.myContributeCnt = change.totalCnt;
    if (change.isUpdateCnt) {
      info.myContributeCnt = (info.myContributeCnt ?? 0) + 1;
      if (!state.contributeListById.get(groupId)?.length) info.joinCnt = (info.joinCnt ?? 0) + 1;
    }
    if (change.isGlobal !== undefined) info.isGlobal = change.isGlobal;
    if (change.isUpdatePublishGroups) info.publishGroups = parsePublishGroups(change.ctrbTags);
    const next = state.setIn(['activityInfoById', groupId], info);
    return change.isUpdateCnt && change.isUpdateArticleCnt
      ? changeGroup(next, groupId, group => group.set('articleCnt', group.articleCnt + 1))
      : next;
  },

  SET_ACTIVITY_FEEDS: (state, {groupId, feedInfos, totalCnt, ctrbUserCnt, pagingMode = 'pullLoad', ...choice}) => {
    if (!groupId) return state;
    const given = itemsOf(feedInfos);
    return changeFeeds(state, activityFeedsKey(groupId, choice.reviewStatus, choice.sortBy), stored => ({
      totalCnt,
      ctrbUserCnt: ctrbUserCnt ?? stored.ctrbUserCnt,
      feedInfos: pagingMode === 'pullLoad' ? addPage(stored.feedInfos, given, ({feedId}) => feedId) : given,
    }));
  },

  ADD_ACTIVITY_FEED: (state, {groupId, feedId}) =>
    changeFeeds(state, groupId, stored => ({
      ...stored,
      totalCnt: (stored.totalCnt ?? 0) + 1,
      feedInfos: [
        {feedId, contributedAt: new Date().toISOString()},
        ...stored.feedInfos.filter(info => info.feedId !== feedId),
      ],
    })),

  DELETE_ACTIVITY_FEED: (state, {groupId, feedId}) =>
    state
      .update('activityFeedsById', lists =>
        lists.map((stored, key) => (isActivityFeedsKey(key, groupId) ? withoutFeed(stored, feedId) : stored)),
      )
      .update('contributeListById', lists =>
        lists.has(groupId) ? lists.update(groupId, feeds => feeds!.filter(({id}) => id !== feedId)) : lists,
      ),

  ADD_MY_CONTRIBUTE_LIST: (state, {groupId, feedList, page}) =>
    state.update('contributeListById', lists => {
      const stored = page === 0 ? [] : (lists.get(groupId) ?? []);
      return lists.set(groupId, addPage(stored, itemsOf(feedList)));
    }),

  FETCH_USER_ACTIVITIES: (state, {userId, groupIds, totalCnt, pagingMode}) =>
    state.update('userActivitiyGroups', users => {
      const stored = pagingMode === 'pullLoad' ? (users.get(userId)?.groupList ?? []) : [];
      return users.set(userId, {totalCnt, groupList: addPage(stored, itemsOf(groupIds), id => id)});
    }),
};
