import {action, batchActions} from '@/packages/common/actions';
import {type ActionContext, asyncAction} from '@/packages/common/asyncAction';
import {invokeSuccessCallback, withCacheClear} from '@/packages/common/callbacks';
import type {ParamsOf} from '@/packages/common/contract';
import type {GroupSubType, RawGroup} from '@/packages/common/contract/groupShapes';
import type {ActionParams} from '@/packages/common/params';
import {plain} from '@/packages/common/plain';
import {rowsOf} from '@/packages/common/schemas';
import {sendOnce} from '@/packages/common/sendOnce';
import type {RootState} from '@/packages/common/state';
import {activeUserId, userInfoById} from '@/packages/user/selectors/session';
import {fetchRecommendDatas} from '../api/contentLists';
import * as api from '../api/contributions';
import {feedById} from '../model/feed/selectors';
import {getGroupById} from '../model/group/selectors';
import {changeRecommendationOnce, fetchRecentGroupForwards} from './idempotentPosts';
import {actionsIfSuccessful, addMembershipsAction, addUsers} from './support';

interface Recommended {
  feedId: string;
  groupId: string;
  /** A field of the form that isn't sent. */
  group?: unknown;
  abstUser?: string;
  metadataId?: string;
  statusId?: string;
  recommendMsg?: string;
  /** Also notifies the group's followers. */
  repostFlag?: boolean;
}

/** Recommends an article in its group. With the type "update" it only changes the recommendation's message. */
export const contributionIntoRecommendation = ({
  type,
  ...params
}: ActionParams<Recommended & {type?: 'update'}>): ReturnType<typeof recommendFeed> =>
  type === 'update' ? updateMessage(params) : recommendFeed(params);

const updateMessage = asyncAction(
  'updateOrDeleteRecommendMsg',
  {reportsBy: 'callbacks', singleFlight: true},
  async (work: ActionContext<Recommended>): Promise<{code: number}> => {
    const {dispatch, params} = work;
    const {feedId, groupId, repostFlag, metadataId = '', recommendMsg = ''} = params;
    const answer = await changeRecommendationOnce(work, {feedId, groupId, metadataId, recommendMsg, repostFlag});
    const stored = action('UPDATE_SOCIAL_STATUS_METADATA', {metadataId, props: {recommendMsg}});
    dispatch(withCacheClear(...actionsIfSuccessful(answer, stored)));
    return answer;
  },
);

type Recommendation = {code: number; statusId?: string; metadataId?: string};

const recommendFeed = asyncAction(
  'contributionIntoRecommendation',
  {reportsBy: 'callbacks', singleFlight: true},
  async (work: ActionContext<Recommended>): Promise<{code: number}> => {
    const {dispatch, read, getState, state, params} = work;
    const {group: _group, ...asked} = params;
    const {feedId, groupId, recommendMsg = ''} = asked;
    const currentUserId = activeUserId(state);
    const answer: Recommendation = await sendOnce(
      work,
      {currentUserId, feedId, recommendedIn: groupId},
      () => api.contributionIntoRecommendation({...asked, currentUserId}),
      async isRecent => {
        const {datas} = await read(fetchRecommendDatas, {type: 'GROUP_RECOMMENDATION', groupId, page: 0});
        const own = rowsOf(datas).find(one => one.feedId === feedId && one.contributorId === currentUserId);
        if (!own) return undefined;
        const {statusId, metadataId = ''} = own;
        const repostFlag =
          asked.repostFlag && !(await fetchRecentGroupForwards(work, feedId, groupId, isRecent)).length;
        // the article is recommended already, but the first try may have saved another message
        return async () => ({
          ...(await api.updateOrDeleteRecommendMsg({feedId, groupId, metadataId, recommendMsg, repostFlag})),
          statusId,
          metadataId,
        });
      },
    );
    const {statusId, metadataId = params.metadataId} = answer;
    const stored = statusId ? recommendedActions(getState(), params, {statusId, metadataId}) : [];
    dispatch(withCacheClear(...actionsIfSuccessful(answer, ...stored)));
    return answer;
  },
);

function recommendedActions(
  state: RootState,
  {feedId, groupId, recommendMsg}: Recommended,
  ids: {statusId: string; metadataId?: string},
) {
  const {creatorId} = feedById(state, feedId);
  const creator = userInfoById(state, creatorId);
  const contributorId = activeUserId(state);
  const row = {
    ...ids,
    feedId,
    creatorId,
    creator: plain(creator),
    penName: creator.nickname,
    contributeTime: new Date().toISOString(),
    contributorId,
    contributorNickname: userInfoById(state, contributorId).nickname,
  };
  const type = 'GROUP_RECOMMENDATION';
  return [
    action('ADD_RECOMMEND_DATAS', {dataKey: `${type}_${groupId}`, datas: [row], type, isLocalAdd: true}),
    action('UPDATE_SOCIAL_STATUS_METADATA_TYPE', {type: 'recommend', metadataId: ids.metadataId, recommendMsg}),
    action('UPDATE_GROUP_RECOMMEND_FEEDIDS', {feedIds: [feedId], groupId, operType: 'add'}),
  ];
}

/** Resolves with code 0 if the article can be recommended, otherwise with another code and the reason. */
export const checkFeedIsRecommendedIntoGroup = asyncAction(
  'checkFeedIsRecommendedIntoGroup',
  // no `onFailed`: a refusal is a normal result here, and every other failure rejects
  {reportsBy: {onSuccess: true, rejection: true}},
  ({read, params}: ActionContext<ParamsOf<'wexaCheckFeedIsRecommendedIntoGroup'>>) =>
    read(api.checkFeedIsRecommendedIntoGroup, params),
);

const INBOX = 'recommendGroups';

type RecommendedGroup = Omit<ParamsOf<'wexaRecommendGroupIntoThisGroup'>, 'currentUserId'> & {
  /** The recommended group, as a search returned it. */
  targetGroup?: Partial<RawGroup>;
};

/** Recommends a column in a plate. */
export const recGroupIntoThisGroup = asyncAction(
  'recGroupIntoThisGroup',
  {reportsBy: 'callbacks'},
  async ({dispatch, state, params}: ActionContext<RecommendedGroup>) => {
    const {targetGroup, ...asked} = params;
    const {abstUser: userId, recGroupInfo} = params;
    const answer = await api.recGroupIntoThisGroup({...asked, currentUserId: activeUserId(state)});
    const {statusList: datas, statusIds} = answer;
    dispatch(
      withCacheClear(
        action('ADD_STATUSLIST_DATAS', {datas}),
        action('ADD_SOCIAL_STATUS', {userId, inboxType: INBOX, statusIds, feedType: recGroupInfo.groupType}),
        ...(targetGroup ? [action('ADD_GROUP_INFOS', {groupInfos: [api.parseGroupInfo(targetGroup)]})] : []),
      ),
    );
    return answer;
  },
);

type AskedGroups = Partial<ParamsOf<'wexaGetRecGroupStatus'>>;

/** Fetches the groups that a plate recommends. */
export const fetchRecGroupStatus = asyncAction(
  'fetchRecGroupStatus',
  {reportsBy: 'callbacks'},
  async ({dispatch, readCached, state, params}: ActionContext<AskedGroups>) => {
    const {count, maxTime, minTime, groupType, statusType, ignoreStatusType, inboxType = 'default'} = params;
    const asked = {
      count,
      maxTime,
      minTime,
      groupType,
      statusType,
      ignoreStatusType,
      inboxType,
      userId: params.userId ?? activeUserId(state)!,
    };
    const parsed = api.parseIncomingRecGroupStatus(await readCached(api.fetchRecGroupStatus, asked));
    dispatch(onRecGroupStatus(parsed, asked));
    const {statusList, totalCnt, groupList} = parsed;
    return {length: statusList.length, totalCnt, groupList};
  },
);

export const onRecGroupStatus = (
  {statusList, userList, groupList, statusIds, groupMembers}: ReturnType<typeof api.parseIncomingRecGroupStatus>,
  asked: AskedGroups & {userId: string; inboxType: string},
) =>
  batchActions([
    action('ADD_STATUSLIST_DATAS', {datas: statusList}),
    addMembershipsAction(groupMembers),
    action('ADD_SOCIAL_STATUS', {...asked, statusIds, feedType: asked.groupType}),
    action('ADD_GROUP_INFOS', {groupInfos: groupList}),
    ...addUsers(userList),
  ]);

interface EndedGroup {
  /** The id of the plate. */
  groupId: string;
  recGroupId: string;
  recGroupType?: GroupSubType;
  inboxType?: typeof INBOX;
}

/** Ends the recommendation of a column in a plate. */
export const unrecGroupByGroupId = asyncAction(
  'unrecGroupByGroupId',
  {reportsBy: 'ownCallbacks'},
  async ({dispatch, state, params}: ActionContext<EndedGroup>) => {
    const {recGroupType: feedType = 'interest', inboxType = INBOX, ...asked} = params;
    const {abstUser: userId} = getGroupById(state, params.groupId);
    const groupInfo = {groupId: params.groupId, abstUser: userId};
    const {statusIds} = await api.unrecGroupByGroupId({...asked, inboxType, groupInfo});
    const statuses = statusIds.map(statusId => ({statusId, feedType}));
    dispatch(withCacheClear(action('DELETE_SOCIAL_STATUS', {userId, inboxType, statuses})));
    invokeSuccessCallback(params);
  },
);
