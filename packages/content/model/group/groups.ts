import {fromJS, List, type Map} from 'immutable';
import type {Handlers} from '@/packages/common/actions';
import {plain} from '@/packages/common/plain';
import type {ParentInfo} from '@/packages/common/sharedActions';
import type {GroupUpdate} from '../actionTypes/group';
import {setFields} from '../feed/changes';
import {Group, type GroupFields, GroupRecordProps} from '../records/group/Group';
import type {GroupState} from '../records/group/GroupState';
import {addPageToList, itemsOf, replaceList, withoutValues} from '../utils/listHelpers';
import {changedFields, changeGroup, mergeRecord} from './change';

type Counter = 'commentCount' | 'directCommentCount' | 'totalCommentCount';
type Notices = List<Map<string, any>>;

const NO_STATISTICS = {};

/** Merges a response about a group. Its counts of requests and its contributions stay: other responses provide them. */
function mergeResponse(stored: Group | undefined, info: GroupUpdate): Group {
  const group = stored ?? new Group();
  const given: Partial<GroupFields> = changedFields(info, GroupRecordProps);
  const storedStatistics = group.statData ?? NO_STATISTICS;
  return setFields(group, {
    ...given,
    processCounts: group.processCounts,
    classSiteCnt: given.classSiteCnt ?? group.classSiteCnt ?? 0,
    statData: given.statData ? {...storedStatistics, ...given.statData} : storedStatistics,
    ...(stored && {contributeRecords: stored.contributeRecords}),
  });
}

const mergeUpdate = (stored: Group | undefined, info: GroupUpdate) =>
  mergeRecord(stored ?? new Group(), info, GroupRecordProps);

type Groups = GroupState['groupById'];

const addInfos = (state: GroupState, infos: GroupUpdate[], add: typeof mergeUpdate) => {
  const given = itemsOf(infos).filter(({id}) => id);
  return state.update('groupById', stored =>
    moveToEnd(
      stored.withMutations(groups => {
        for (const info of given) groups.set(info.id!, add(groups.get(info.id!), info));
      }),
      [...new Set(given.map(({id}) => id!))],
    ),
  );
};

/** Moves the groups to the end of the map, since only the last `MOST_GROUPS` are saved on the device. */
function moveToEnd(groups: Groups, ids: string[]): Groups {
  const last = groups.keySeq().reverse().take(ids.length).toArray().reverse();
  if (last.every((id, at) => id === ids[at])) return groups;
  return groups.withMutations(next => {
    for (const id of ids) next.remove(id).set(id, groups.get(id)!);
  });
}

const changeCounters = (group: Group, changes: {[counter in Counter]?: number}) =>
  setFields(
    group,
    Object.fromEntries(Object.entries(changes).map(([name, by]) => [name, group[name as Counter] + by])),
  );

/** The group on whose message board a comment or reply was written. */
function boardOf(parentInfo: ParentInfo | undefined): {groupId?: string; isReply: boolean} {
  const isReply = parentInfo?.type === 'comment';
  const board = isReply ? parentInfo.parentInfo : parentInfo;
  return {groupId: board?.type === 'group' ? board.id : undefined, isReply};
}

/** Overwrites the beginning of the stored list with `notices`. */
const overwriteNotices = (stored: Notices, notices: any[]): Notices =>
  itemsOf(notices).reduce((list, notice, position) => list.set(position, fromJS(notice)), stored);

export const groupHandlers: Handlers<GroupState> = {
  ADD_GROUP_INFOS: (state, {groupInfos}) => addInfos(state, groupInfos, mergeResponse),
  ADD_GROUP_BASIC_INFOS: (state, {groupInfos}) => addInfos(state, groupInfos, mergeUpdate),
  UPDATE_GROUP_INFO: (state, {groupInfo}) => addInfos(state, [groupInfo], mergeUpdate),

  DELETE_GROUP_INFOS: (state, {groupIds}) => state.update('groupById', groups => groups.deleteAll(itemsOf(groupIds))),

  ADD_GROUP_TAGS: (state, {groupId, tags}) =>
    state.updateIn(['groupTagsById', groupId], stored => replaceList(stored as List<string>, tags)),

  UPDATE_GROUP_COUNT_PROPS: (state, {groupId, cntProps}) =>
    changeGroup(state, groupId, group =>
      group.merge(
        Object.entries(cntProps ?? {}).map(([counter, by]) => [
          counter,
          Math.max(0, Number(group.get(counter as keyof GroupFields)) || 0) + by,
        ]),
      ),
    ),

  SET_GROUP_LATEST_FEEDS: (state, {groupLatestFeeds}) =>
    itemsOf(groupLatestFeeds).reduce(
      (next, {groupId, latestFeedIds}) =>
        changeGroup(next, groupId, group => group.update('abstFeeds', feeds => replaceList(feeds, latestFeedIds))),
      state,
    ),

  REMOVE_FROM_LATEST_FEEDS: (state, {groupLatestFeeds}) =>
    itemsOf(groupLatestFeeds).reduce(
      (next, {groupId, latestFeedIds}) =>
        changeGroup(next, groupId, group => group.update('abstFeeds', feeds => withoutValues(feeds, latestFeedIds))),
      state,
    ),

  FETCH_GROUP_CONTRIBUTE_FEEDS: (state, {groupId, contributeRecords}) =>
    changeGroup(state, groupId, group => group.set('contributeRecords', List(itemsOf(contributeRecords)))),

  SET_GROUP_SITE_STAR: (state, {groupId, userId}) =>
    changeGroup(state, groupId, group => group.set('siteStarMem', userId)),

  CANCEL_GROUP_SITE_STAR: (state, {groupId}) => changeGroup(state, groupId, group => group.remove('siteStarMem')),

  ADD_GROUP_BANNER: (state, {groupId, banners}) => state.setIn(['groupBannerById', groupId], List(itemsOf(banners))),

  POST_COMMENT_SUCCESS: (state, {parentInfo}) => {
    const {groupId, isReply} = boardOf(parentInfo);
    return changeGroup(state, groupId, group =>
      changeCounters(group, {commentCount: 1, totalCommentCount: 1, directCommentCount: isReply ? 0 : 1}),
    );
  },

  DELETE_COMMENT_SUCCESS: (state, {parentInfo, subCommentCount}) => {
    const {groupId, isReply} = boardOf(parentInfo);
    const gone = isReply ? 1 : 1 + (Number(subCommentCount) || 0);
    return changeGroup(state, groupId, group =>
      changeCounters(group, {commentCount: -gone, totalCommentCount: -gone, directCommentCount: isReply ? 0 : -1}),
    );
  },

  UPDATE_GROUP_NOTICE: (state, {groupId, notices, pagingMode}) =>
    changeGroup(state, groupId, group =>
      setFields(group, {
        groupNotices: overwriteNotices(pagingMode === 'pageLoad' ? List() : group.groupNotices, notices),
      }),
    ),

  ADD_GROUP_NOTICE: (state, {groupId, notices}) =>
    changeGroup(state, groupId, group =>
      setFields(group, {groupNotices: overwriteNotices(group.groupNotices, notices)}),
    ),

  DELETE_GROUP_NOTICE: (state, {groupId, noticeId}) =>
    changeGroup(state, groupId, group =>
      group.update('groupNotices', notices => notices.filter(notice => plain(notice).objectId !== noticeId)),
    ),

  UPDATE_GROUP_NOTICE_FEEDS: (state, {groupId, feedIds, pagingMode}) =>
    changeGroup(state, groupId, group =>
      group.update('groupNoticeFeeds', feeds => addPageToList(feeds, feedIds, pagingMode)),
    ),
};
