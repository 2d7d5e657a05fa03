import {action, batchActions} from '@/packages/common/actions';
import {asyncAction, type Work} from '@/packages/common/asyncAction';
import {changed, invokeSuccessCallback} from '@/packages/common/callbacks';
import type {ParamsOf} from '@/packages/common/contract';
import type {ContributedInbox} from '@/packages/common/contract/contributions';
import {plain} from '@/packages/common/plain';
import type {RootState} from '@/packages/common/state';
import {activeUserId} from '@/packages/user/selectors/session';
import * as api from '../api/contributions';
import {feedById, statusById} from '../model/feed/selectors';
import {getGroupById, getGroupMemberById} from '../model/group/selectors';
import {addTags, contributionTag, removeTagOfCorpus, removeTagsOf} from './contributionTags';
import {failWithCode, succeeded} from './support';

type Contributed = ParamsOf<'wexaWrapContributeIntoGroups'>;

/** The tags of the groups that are known here. */
const tagsFor = (state: RootState, groupIds: string[]) =>
  groupIds.flatMap(groupId => {
    const {id, subType, name} = getGroupById(state, groupId);
    return id && subType ? [contributionTag(subType, id, name)] : [];
  });

/** Puts a feed into groups at once, where the user needs nobody's consent. */
export const contributeArticleIntoGroups = asyncAction(
  'contributeArticleIntoGroups',
  {tells: 'callbacksAndRejection', onError: failWithCode, once: true},
  async ({dispatch, getState, state, params}: Work<Contributed>) => {
    const {feedId, currentUserId, groupType} = params;
    const groups = params.groups.map(group => ({
      ...group,
      memberId: getGroupMemberById(state, group.groupId, currentUserId).id,
    }));
    const {statusIds, addStatusParams, statuses} = await api.contributeArticleIntoGroups({...params, groups});
    const groupIds = groups.map(({groupId}) => groupId);
    const feed = plain<{id: string}>(feedById(getState(), feedId));
    dispatch(
      changed(
        action('ADD_POSTED_GROUPS', {feedId, groupIds}),
        ...groupIds.flatMap(groupId => [
          action('UPDATE_GROUP_COUNT_PROPS', {groupId, cntProps: {articleCnt: 1}}),
          action('ADD_GROUP_FEEDS_APPLY_STATUS', {groupId, applyStatusList: [{feedId, applyStatus: 'approved'}]}),
          ...(groupType === 'activity'
            ? [
                action('ADD_ACTIVITY_FEED', {groupId, feedId}),
                action('UPDATE_ACTIVITY_INFO', {groupId, isUpdateCnt: true}),
                action('ADD_MY_CONTRIBUTE_LIST', {groupId, feedList: [feed]}),
              ]
            : []),
        ]),
        ...addTags(getState(), feedId, ...tagsFor(getState(), groupIds)),
        action('ADD_STATUSLIST_DATAS', {datas: statuses}),
        action('ADD_SOCIAL_STATUS', {...addStatusParams, statusIds}),
      ),
    );
    return succeeded();
  },
);

export const contributeAllArticleIntoGroups = asyncAction(
  'contributeAllArticleIntoGroups',
  {tells: 'valueOrRejection'},
  async ({dispatch, state, params}: Work<{groupId: string; abstUser?: string; userId?: string}>) => {
    await api.contributeAllArticleIntoGroups({...params, userId: params.userId ?? activeUserId(state)!});
    dispatch(changed());
  },
);

export const fetchGroupContributeFeeds = asyncAction(
  'fetchGroupContributeFeeds',
  {tells: 'callbacks'},
  async ({dispatch, read, params}: Work<ParamsOf<'wexaFetchGroupContributeFeeds'>>) => {
    const contributeRecords = await read(api.fetchGroupContributeFeeds, params);
    if (!contributeRecords.length) return;
    dispatch(action('FETCH_GROUP_CONTRIBUTE_FEEDS', {groupId: params.groupId, contributeRecords}));
  },
);

export const moveFeedIntoOtherGroup = asyncAction(
  'moveFeedIntoOtherGroup',
  {tells: 'callbacks'},
  ({params}: Work<ParamsOf<'wexaMoveFeedIntoOtherGroup'>>) => api.moveFeedIntoOtherGroup(params),
);

export interface Withdrawn {
  groupId: string;
  statuses: {statusId: string; feedId?: string; feedType?: string}[];
  inboxType?: ContributedInbox;
  userId?: string;
  isReceiver?: boolean;
}

const noApplyStatus = (groupId: string, feedId: string) =>
  action('ADD_GROUP_FEEDS_APPLY_STATUS', {groupId, applyStatusList: [{feedId}]});

/** Takes entries out of an inbox of a group. The end of a recommendation leaves the articles in the group. */
export const deleteContributions = asyncAction(
  'deleteContributions',
  {tells: 'callbacks', once: true},
  async ({dispatch, getState, params}: Work<Withdrawn>) => {
    const {groupId, statuses, platform, inboxType = 'default'} = params;
    const feedIds = statuses.flatMap(({feedId}) => feedId ?? []);
    const asked = {statusIds: statuses.map(({statusId}) => statusId), groupId, feedIds, inboxType, platform};
    await api.deleteContributions(asked);
    const {onSuccess: _onSuccess, onFailed: _onFailed, ...inbox} = params;
    const left = inboxType === 'default' ? feedIds : [];
    dispatch(
      changed(
        ...left.map(feedId => action('REMOVE_POSTED_GROUPS', {feedId, groupIds: [groupId]})),
        action('DELETE_SOCIAL_STATUS', inbox),
        ...(left.length
          ? [
              action('REMOVE_FROM_LATEST_FEEDS', {groupLatestFeeds: [{groupId, latestFeedIds: left}]}),
              action('UPDATE_GROUP_COUNT_PROPS', {groupId, cntProps: {articleCnt: -left.length}}),
            ]
          : []),
        action('DELETE_GROUP_CONTRIBUTIONS', asked),
        ...left.flatMap(feedId => [noApplyStatus(groupId, feedId), ...removeTagsOf(getState(), feedId, groupId)]),
        ...(inboxType === 'groupRecommendation'
          ? [action('UPDATE_GROUP_RECOMMEND_FEEDIDS', {feedIds, groupId, operType: 'delete'})]
          : []),
      ),
    );
    return succeeded();
  },
);

type WithdrawnFeed = Omit<ParamsOf<'wexaDeleteContributionByFeedId'>, 'groupInfo' | 'inboxType'> & {
  inboxType?: 'default' | 'groupRecommendation';
};

/** Takes a feed out of a group, or only out of what the group recommends. */
export const deleteContributionByFeedId = asyncAction(
  'deleteContributionByFeedId',
  {tells: 'callbacks', once: true},
  async ({dispatch, getState, state, params}: Work<WithdrawnFeed>) => {
    const {groupId, feedId, platform, inboxType = 'default'} = params;
    const {abstUser} = getGroupById(state, groupId);
    const {statusIds} = await api.deleteContributionByFeedId({...params, inboxType, groupInfo: {groupId, abstUser}});
    const ended =
      inboxType === 'groupRecommendation'
        ? recommendationEnded(getState(), params, statusIds)
        : contributionEnded(getState(), params, statusIds);
    dispatch(
      changed(
        ...ended,
        action('UPDATE_GROUP_RECOMMEND_FEEDIDS', {feedIds: [feedId], groupId, operType: 'delete'}),
        action('DELETE_GROUP_CONTRIBUTIONS', {statusIds, groupId, feedIds: [feedId], inboxType, platform}),
      ),
    );
    return succeeded();
  },
);

function recommendationEnded(state: RootState, params: WithdrawnFeed, [statusId]: string[]) {
  const metadataId = (statusId && statusById(state, statusId).metadataId) || params.metadataId;
  return [action('UPDATE_SOCIAL_STATUS_METADATA_TYPE', {type: 'unRecommend', metadataId})];
}

function contributionEnded(state: RootState, {groupId, feedId, statusId}: WithdrawnFeed, statusIds: string[]) {
  const ended = [...new Set([...(statusId ? [statusId] : []), ...statusIds])];
  return [
    ...ended.map(id => action('UPDATE_ALL_SOCIAL_DATA', {statusId: id})),
    action('REMOVE_POSTED_GROUPS', {feedId, groupIds: [groupId]}),
    action('REMOVE_FROM_LATEST_FEEDS', {groupLatestFeeds: [{groupId, latestFeedIds: [feedId]}]}),
    action('UPDATE_GROUP_COUNT_PROPS', {groupId, cntProps: {articleCnt: -1}}),
    action('REMOVE_FEED_CONTRIBUTE_RECORD', {groupId, feedId}),
    noApplyStatus(groupId, feedId),
    ...removeTagsOf(state, feedId, groupId),
    action('UN_STICK_FEED', {groupId, feedId}),
    ...ended.map(id => action('DELETE_GROUP_CONTRIBUTE_APPLY', {groupId, statusId: id})),
  ];
}

export const deleteContributionFromCorpusByFeedId = asyncAction(
  'deleteContributionFromCorpusByFeedId',
  {tells: 'ownCallbacks'},
  async ({dispatch, getState, params}: Work<ParamsOf<'wexaDeleteCorpusContribution'>>) => {
    const {corpusInfo} = await api.deleteContributionFromCorpusByFeedId(params);
    const {corpusId, corpusType, statusId, markup, feedId} = params;
    dispatch(
      changed(
        action('UPDATE_CORPUS_SOCIAL_DATA', {corpusId, corpusType, statusId, markup}),
        action('UPDATE_CORPUS_INFO', {corpusInfo}),
        ...removeTagOfCorpus(getState(), feedId, corpusId),
      ),
    );
    invokeSuccessCallback(params, succeeded());
  },
);

/** The latest articles of several groups at once. */
export const batchedFetchGroupLatestFeeds = asyncAction(
  'batchedFetchGroupLatestFeeds',
  {tells: 'callbacks'},
  async ({dispatch, read, params}: Work<{groupIds: string[]}>) => {
    const {feedList: feeds, groupLatestFeeds} = await read(api.batchedFetchGroupLatestFeeds, params);
    dispatch(
      batchActions([action('ADD_FEEDLIST_DATAS', {feeds}), action('SET_GROUP_LATEST_FEEDS', {groupLatestFeeds})]),
    );
  },
);

export const fetchUserGroupRelationRecord = asyncAction(
  'fetchUserGroupRelationRecord',
  {tells: 'valueOrOnFailed', fallback: []},
  ({read, params}: Work<{groupId: string; type?: 'in' | 'out'}>) =>
    read(api.fetchUserGroupRelationRecord, {...params, type: params.type ?? 'out'}),
);

export const clearUserGroupArticle = asyncAction(
  'clearUserGroupArticle',
  {tells: 'valueOrOnFailed', fallback: []},
  async ({dispatch, params}: Work<ParamsOf<'wexaClearUserGroupArticle'>>): Promise<object> => {
    const answer = await api.clearUserGroupArticle(params);
    dispatch(changed());
    return answer;
  },
);
