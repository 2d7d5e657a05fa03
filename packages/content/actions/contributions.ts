import {action, batchActions} from '@/packages/common/actions';
import {type ActionContext, asyncAction} from '@/packages/common/asyncAction';
import {invokeSuccessCallback, withCacheClear} from '@/packages/common/callbacks';
import type {ParamsOf} from '@/packages/common/contract';
import type {ContributionInboxType} from '@/packages/common/contract/contributions';
import {plain} from '@/packages/common/plain';
import type {RootState} from '@/packages/common/state';
import {activeUserId} from '@/packages/user/selectors/session';
import * as api from '../api/contributions';
import {feedById, statusById} from '../model/feed/selectors';
import {getGroupById, getGroupMemberById} from '../model/group/selectors';
import {
  addContributionTags,
  contributionTag,
  removeCorpusContributionTag,
  removeGroupContributionTags,
} from './contributionTags';
import {failWithCode, successResult} from './support';

type Contributed = ParamsOf<'wexaWrapContributeIntoGroups'>;

/** The `ctrbTags` entries for the groups. Groups that aren't stored are left out. */
const tagsFor = (state: RootState, groupIds: string[]) =>
  groupIds.flatMap(groupId => {
    const {id, subType, name} = getGroupById(state, groupId);
    return id && subType ? [contributionTag(subType, id, name)] : [];
  });

/** Adds a feed to groups immediately, for users who need no approval there. */
export const contributeArticleIntoGroups = asyncAction(
  'contributeArticleIntoGroups',
  {reportsBy: 'callbacksAndRejection', onError: failWithCode, singleFlight: true},
  async ({dispatch, getState, state, params}: ActionContext<Contributed>) => {
    const {feedId, currentUserId, groupType} = params;
    const groups = params.groups.map(group => ({
      ...group,
      memberId: getGroupMemberById(state, group.groupId, currentUserId).id,
    }));
    const {statusIds, addStatusParams, statuses} = await api.contributeArticleIntoGroups({...params, groups});
    const groupIds = groups.map(({groupId}) => groupId);
    const feed = plain<{id: string}>(feedById(getState(), feedId));
    dispatch(
      withCacheClear(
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
        ...addContributionTags(getState(), feedId, ...tagsFor(getState(), groupIds)),
        action('ADD_STATUSLIST_DATAS', {datas: statuses}),
        action('ADD_SOCIAL_STATUS', {...addStatusParams, statusIds}),
      ),
    );
    return successResult();
  },
);

/** Adds all public articles of a user, except notices, to one group. */
export const contributeAllArticleIntoGroups = asyncAction(
  'contributeAllArticleIntoGroups',
  {reportsBy: 'valueOrRejection'},
  async ({dispatch, state, params}: ActionContext<{groupId: string; abstUser?: string; userId?: string}>) => {
    await api.contributeAllArticleIntoGroups({...params, userId: params.userId ?? activeUserId(state)!});
    dispatch(withCacheClear());
  },
);

export const fetchGroupContributeFeeds = asyncAction(
  'fetchGroupContributeFeeds',
  {reportsBy: 'callbacks'},
  async ({dispatch, read, params}: ActionContext<ParamsOf<'wexaFetchGroupContributeFeeds'>>) => {
    const contributeRecords = await read(api.fetchGroupContributeFeeds, params);
    if (!contributeRecords.length) return;
    dispatch(action('FETCH_GROUP_CONTRIBUTE_FEEDS', {groupId: params.groupId, contributeRecords}));
  },
);

export const moveFeedIntoOtherGroup = asyncAction(
  'moveFeedIntoOtherGroup',
  {reportsBy: 'callbacks'},
  ({params}: ActionContext<ParamsOf<'wexaMoveFeedIntoOtherGroup'>>) => api.moveFeedIntoOtherGroup(params),
);

export interface ContributionRemoval {
  groupId: string;
  statuses: {statusId: string; feedId?: string; feedType?: string}[];
  inboxType?: ContributionInboxType;
  userId?: string;
  isReceiver?: boolean;
}

const noApplyStatus = (groupId: string, feedId: string) =>
  action('ADD_GROUP_FEEDS_APPLY_STATUS', {groupId, applyStatusList: [{feedId}]});

/**
 * Removes entries from one of a group's inboxes. From "groupRecommendation" only the recommendations are removed: the
 * articles stay in the group.
 */
export const deleteContributions = asyncAction(
  'deleteContributions',
  {reportsBy: 'callbacks', singleFlight: true},
  async ({dispatch, getState, params}: ActionContext<ContributionRemoval>) => {
    const {groupId, statuses, platform, inboxType = 'default'} = params;
    const feedIds = statuses.flatMap(({feedId}) => feedId ?? []);
    const asked = {statusIds: statuses.map(({statusId}) => statusId), groupId, feedIds, inboxType, platform};
    await api.deleteContributions(asked);
    const {onSuccess: _onSuccess, onFailed: _onFailed, ...inbox} = params;
    const removedFeedIds = inboxType === 'default' ? feedIds : [];
    dispatch(
      withCacheClear(
        ...removedFeedIds.map(feedId => action('REMOVE_POSTED_GROUPS', {feedId, groupIds: [groupId]})),
        action('DELETE_SOCIAL_STATUS', inbox),
        ...(removedFeedIds.length
          ? [
              action('REMOVE_FROM_LATEST_FEEDS', {groupLatestFeeds: [{groupId, latestFeedIds: removedFeedIds}]}),
              action('UPDATE_GROUP_COUNT_PROPS', {groupId, cntProps: {articleCnt: -removedFeedIds.length}}),
            ]
          : []),
        action('DELETE_GROUP_CONTRIBUTIONS', asked),
        ...removedFeedIds.flatMap(feedId => [
          noApplyStatus(groupId, feedId),
          ...removeGroupContributionTags(getState(), feedId, groupId),
        ]),
        ...(inboxType === 'groupRecommendation'
          ? [action('UPDATE_GROUP_RECOMMEND_FEEDIDS', {feedIds, groupId, operType: 'delete'})]
          : []),
      ),
    );
    return successResult();
  },
);

type WithdrawnFeed = Omit<ParamsOf<'wexaDeleteContributionByFeedId'>, 'groupInfo' | 'inboxType'> & {
  inboxType?: 'default' | 'groupRecommendation';
};

/** Removes a feed from a group, or only its recommendation there (see `inboxType`). */
export const deleteContributionByFeedId = asyncAction(
  'deleteContributionByFeedId',
  {reportsBy: 'callbacks', singleFlight: true},
  async ({dispatch, getState, state, params}: ActionContext<WithdrawnFeed>) => {
    const {groupId, feedId, platform, inboxType = 'default'} = params;
    const {abstUser} = getGroupById(state, groupId);
    const {statusIds} = await api.deleteContributionByFeedId({...params, inboxType, groupInfo: {groupId, abstUser}});
    const ended =
      inboxType === 'groupRecommendation'
        ? recommendationEnded(getState(), params, statusIds)
        : contributionEnded(getState(), params, statusIds);
    dispatch(
      withCacheClear(
        ...ended,
        action('UPDATE_GROUP_RECOMMEND_FEEDIDS', {feedIds: [feedId], groupId, operType: 'delete'}),
        action('DELETE_GROUP_CONTRIBUTIONS', {statusIds, groupId, feedIds: [feedId], inboxType, platform}),
      ),
    );
    return successResult();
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
    ...removeGroupContributionTags(state, feedId, groupId),
    action('UN_STICK_FEED', {groupId, feedId}),
    ...ended.map(id => action('DELETE_GROUP_CONTRIBUTE_APPLY', {groupId, statusId: id})),
  ];
}

export const deleteContributionFromCorpusByFeedId = asyncAction(
  'deleteContributionFromCorpusByFeedId',
  {reportsBy: 'ownCallbacks'},
  async ({dispatch, getState, params}: ActionContext<ParamsOf<'wexaDeleteCorpusContribution'>>) => {
    const {corpusInfo} = await api.deleteContributionFromCorpusByFeedId(params);
    const {corpusId, corpusType, statusId, markup, feedId} = params;
    dispatch(
      withCacheClear(
        action('UPDATE_CORPUS_SOCIAL_DATA', {corpusId, corpusType, statusId, markup}),
        action('UPDATE_CORPUS_INFO', {corpusInfo}),
        ...removeCorpusContributionTag(getState(), feedId, corpusId),
      ),
    );
    invokeSuccessCallback(params, successResult());
  },
);

export const batchedFetchGroupLatestFeeds = asyncAction(
  'batchedFetchGroupLatestFeeds',
  {reportsBy: 'callbacks'},
  async ({dispatch, read, params}: ActionContext<{groupIds: string[]}>) => {
    const {feedList: feeds, groupLatestFeeds} = await read(api.batchedFetchGroupLatestFeeds, params);
    dispatch(
      batchActions([action('ADD_FEEDLIST_DATAS', {feeds}), action('SET_GROUP_LATEST_FEEDS', {groupLatestFeeds})]),
    );
  },
);

/** Resolves with the members (`type` "in") or the former members ("out") of a group. Stores nothing. */
export const fetchUserGroupRelationRecord = asyncAction(
  'fetchUserGroupRelationRecord',
  {reportsBy: 'valueOrOnFailed', fallback: []},
  ({read, params}: ActionContext<{groupId: string; type?: 'in' | 'out'}>) =>
    read(api.fetchUserGroupRelationRecord, {...params, type: params.type ?? 'out'}),
);

/** Removes a user's articles from a group, except anonymous ones. */
export const clearUserGroupArticle = asyncAction(
  'clearUserGroupArticle',
  {reportsBy: 'valueOrOnFailed', fallback: []},
  async ({dispatch, params}: ActionContext<ParamsOf<'wexaClearUserGroupArticle'>>): Promise<object> => {
    const answer = await api.clearUserGroupArticle(params);
    dispatch(withCacheClear());
    return answer;
  },
);
