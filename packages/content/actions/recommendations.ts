import {action, batchActions} from '@/packages/common/actions';
import {asyncAction, type Work} from '@/packages/common/asyncAction';
import {changed, invokeSuccessCallback} from '@/packages/common/callbacks';
import type {ParamsOf} from '@/packages/common/contract';
import type {GroupSubType, RawGroup} from '@/packages/common/contract/groupShapes';
import {rowsOf} from '@/packages/common/kinds';
import type {ActionParams} from '@/packages/common/params';
import {plain} from '@/packages/common/plain';
import {sayOnce} from '@/packages/common/sayOnce';
import type {RootState} from '@/packages/common/state';
import {activeUserId, userInfoById} from '@/packages/user/selectors/session';
import {fetchRecommendDatas} from '../api/contentLists';
import * as api from '../api/contributions';
import {feedById} from '../model/feed/selectors';
import {getGroupById} from '../model/group/selectors';
import {addMembers, addUsers, unlessRefused} from './support';
import {changeRecommendation, justTold} from './wordsOnce';

interface Recommended {
  feedId: string;
  groupId: string;
  /** Goes with the form, and not to the backend. */
  group?: unknown;
  abstUser?: string;
  metadataId?: string;
  statusId?: string;
  recommendMsg?: string;
  /** Tells those who follow the group. */
  repostFlag?: boolean;
}

/** Recommends an article of a group there; "update" only changes the message that goes with it. */
export const contributionIntoRecommendation = ({
  type,
  ...params
}: ActionParams<Recommended & {type?: 'update'}>): ReturnType<typeof recommendFeed> =>
  type === 'update' ? updateMessage(params) : recommendFeed(params);

const updateMessage = asyncAction(
  'updateOrDeleteRecommendMsg',
  {tells: 'callbacks', once: true},
  async (work: Work<Recommended>): Promise<{code: number}> => {
    const {dispatch, params} = work;
    const {feedId, groupId, repostFlag, metadataId = '', recommendMsg = ''} = params;
    const answer = await changeRecommendation(work, {feedId, groupId, metadataId, recommendMsg, repostFlag});
    const stored = action('UPDATE_SOCIAL_STATUS_METADATA', {metadataId, props: {recommendMsg}});
    dispatch(changed(...unlessRefused(answer, stored)));
    return answer;
  },
);

type Recommendation = {code: number; statusId?: string; metadataId?: string};

const recommendFeed = asyncAction(
  'contributionIntoRecommendation',
  {tells: 'callbacks', once: true},
  async (work: Work<Recommended>): Promise<{code: number}> => {
    const {dispatch, read, getState, state, params} = work;
    const {group: _group, ...asked} = params;
    const {feedId, groupId, recommendMsg = ''} = asked;
    const currentUserId = activeUserId(state);
    const answer: Recommendation = await sayOnce(
      work,
      {currentUserId, feedId, recommendedIn: groupId},
      () => api.contributionIntoRecommendation({...asked, currentUserId}),
      async isRecent => {
        const {datas} = await read(fetchRecommendDatas, {type: 'GROUP_RECOMMENDATION', groupId, page: 0});
        const own = rowsOf(datas).find(one => one.feedId === feedId && one.contributorId === currentUserId);
        if (!own) return undefined;
        const {statusId, metadataId = ''} = own;
        const repostFlag = asked.repostFlag && !(await justTold(work, feedId, groupId, isRecent)).length;
        // the message may still be the one of the last try
        return async () => ({
          ...(await api.updateOrDeleteRecommendMsg({feedId, groupId, metadataId, recommendMsg, repostFlag})),
          statusId,
          metadataId,
        });
      },
    );
    const {statusId, metadataId = params.metadataId} = answer;
    const stored = statusId ? recommended(getState(), params, {statusId, metadataId}) : [];
    dispatch(changed(...unlessRefused(answer, ...stored)));
    return answer;
  },
);

function recommended(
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

/** A code other than 0 comes with the reason why the article can't be recommended. */
export const checkFeedIsRecommendedIntoGroup = asyncAction(
  'checkFeedIsRecommendedIntoGroup',
  // `onFailed` is never called: a refusal is an answer here, and all else rejects
  {tells: {onSuccess: true, rejection: true}},
  ({read, params}: Work<ParamsOf<'wexaCheckFeedIsRecommendedIntoGroup'>>) =>
    read(api.checkFeedIsRecommendedIntoGroup, params),
);

const INBOX = 'recommendGroups';

type RecommendedGroup = Omit<ParamsOf<'wexaRecommendGroupIntoThisGroup'>, 'currentUserId'> & {
  /** The recommended group as a search found it. */
  targetGroup?: Partial<RawGroup>;
};

/** Recommends a column in a plate. */
export const recGroupIntoThisGroup = asyncAction(
  'recGroupIntoThisGroup',
  {tells: 'callbacks'},
  async ({dispatch, state, params}: Work<RecommendedGroup>) => {
    const {targetGroup, ...asked} = params;
    const {abstUser: userId, recGroupInfo} = params;
    const answer = await api.recGroupIntoThisGroup({...asked, currentUserId: activeUserId(state)});
    const {statusList: datas, statusIds} = answer;
    dispatch(
      changed(
        action('ADD_STATUSLIST_DATAS', {datas}),
        action('ADD_SOCIAL_STATUS', {userId, inboxType: INBOX, statusIds, feedType: recGroupInfo.groupType}),
        ...(targetGroup ? [action('ADD_GROUP_INFOS', {groupInfos: [api.parseGroupInfo(targetGroup)]})] : []),
      ),
    );
    return answer;
  },
);

type AskedGroups = Partial<ParamsOf<'wexaGetRecGroupStatus'>>;

/** The groups that a plate recommends. */
export const fetchRecGroupStatus = asyncAction(
  'fetchRecGroupStatus',
  {tells: 'callbacks'},
  async ({dispatch, readCached, state, params}: Work<AskedGroups>) => {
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
    addMembers(groupMembers),
    action('ADD_SOCIAL_STATUS', {...asked, statusIds, feedType: asked.groupType}),
    action('ADD_GROUP_INFOS', {groupInfos: groupList}),
    ...addUsers(userList),
  ]);

interface EndedGroup {
  /** The plate. */
  groupId: string;
  recGroupId: string;
  recGroupType?: GroupSubType;
  inboxType?: typeof INBOX;
}

export const unrecGroupByGroupId = asyncAction(
  'unrecGroupByGroupId',
  {tells: 'ownCallbacks'},
  async ({dispatch, state, params}: Work<EndedGroup>) => {
    const {recGroupType: feedType = 'interest', inboxType = INBOX, ...asked} = params;
    const {abstUser: userId} = getGroupById(state, params.groupId);
    const groupInfo = {groupId: params.groupId, abstUser: userId};
    const {statusIds} = await api.unrecGroupByGroupId({...asked, inboxType, groupInfo});
    const statuses = statusIds.map(statusId => ({statusId, feedType}));
    dispatch(changed(action('DELETE_SOCIAL_STATUS', {userId, inboxType, statuses})));
    invokeSuccessCallback(params);
  },
);
