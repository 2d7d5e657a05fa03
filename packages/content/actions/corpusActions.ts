import {action, batchActions, type PlainAction} from '@/packages/common/actions';
import {type ActionContext, asyncAction} from '@/packages/common/asyncAction';
import {getClientInfo} from '@/packages/common/cloud/run';
import type {ParamsOf} from '@/packages/common/contract';
import {deleteOnce, sendOnce} from '@/packages/common/sendOnce';
import {type StateAtStart} from '@/packages/common/slices';
import {uploadFiles} from '@/packages/user/actions/uploadFiles';
import {activeUserId} from '@/packages/user/selectors/session';
import * as api from '../api/corpora';
import {corpusInfoById} from '../model/corpus/selectors';
import {corpusKey, groupHomeworkKey} from '../model/group/keys';
import {getPagingMode} from '../model/utils/contentUtils';
import {trackLatestRequest} from './latestRequest';
import {addUsers} from './support';

/** A corpus is a set of homework in a class. `coverImage` may be a file to upload. */
interface CorpusInfo {
  name?: string;
  desc?: string;
  coverImage?: string | {type: 'file'; fileUri: string; fileName?: string};
}

type StoredInfo = {name?: string; desc?: string; coverImage?: string};

async function stored(atStart: StateAtStart, corpusInfo: CorpusInfo): Promise<StoredInfo> {
  const [info] = await uploadFiles(atStart, [corpusInfo], getClientInfo().platform);
  return info as StoredInfo;
}

// `createCorpus`, `deleteCorpus`, `updateCorpus` and `fetchCorpusInfo` never call `onSuccess`. A failure calls
// `onFailed` and rejects, because some pages pass `onFailed` and others catch the rejection.

export const createCorpus = asyncAction(
  'createCorpus',
  {reportsBy: {onFailed: true, rejection: true}, singleFlight: true},
  async (work: ActionContext<{type: 'group'; parent: string; corpusInfo: CorpusInfo & {name: string}}>) => {
    const {dispatch, read, state, params} = work;
    const {type, parent, corpusInfo} = params;
    const {name} = corpusInfo;
    const asked = {type, parentDetail: parent, corpusInfo: {...(await stored(work, corpusInfo)), name}};
    const {corpus} = await sendOnce(
      work,
      {writer: activeUserId(state), parent, corpus: name},
      () => api.createCorpus(asked),
      async isRecent => {
        const {corpusList} = await read(api.fetchCorpusesByParentId, {type, parentId: parent});
        const made = corpusList.find(one => one.name === name && isRecent(one.createdAt));
        return made && (() => api.updateCorpus({...asked.corpusInfo, corpusId: made.id!}));
      },
    );
    dispatch(
      batchActions([
        action('ADD_CORPUS_INFOS', {corpusList: [corpus]}),
        action('ADD_CORPUS_IDS_BY_PARENT', {parent, corpusIds: [corpus.id!]}),
      ]),
    );
  },
);

export const deleteCorpus = asyncAction(
  'deleteCorpus',
  {reportsBy: {onFailed: true, rejection: true}},
  async ({dispatch, params}: ActionContext<ParamsOf<'wexaDeleteCorpus'>>) => {
    const {parent, corpusId} = params;
    await deleteOnce(api.deleteCorpus(params));
    dispatch(action('RM_CORPUS_IDS_BY_PARENT', {parent, corpusIds: [corpusId]}));
  },
);

export const updateCorpus = asyncAction(
  'updateCorpus',
  {reportsBy: {onFailed: true, rejection: true}},
  async (work: ActionContext<{corpusId: string; corpusInfo: CorpusInfo}>) => {
    const {dispatch, params} = work;
    const {corpusId, corpusInfo} = params;
    const {name, desc, coverImage} = await stored(work, corpusInfo);
    const changes = {...(name && {name}), ...(desc && {desc}), ...(coverImage && {coverImage})};
    const {corpus} = await api.updateCorpus({corpusId, ...changes});
    dispatch(action('UPDATE_CORPUS_INFO', {corpusInfo: corpus}));
  },
);

export const fetchCorpusInfo = asyncAction(
  'fetchCorpusInfo',
  {reportsBy: {onFailed: true, rejection: true}},
  async ({dispatch, read, params}: ActionContext<{corpusId: string}>) => {
    const {corpus} = await read(api.fetchCorpusInfo, params);
    dispatch(action('ADD_CORPUS_INFOS', {corpusList: [corpus]}));
  },
);

export const fetchCorpusesByParentId = asyncAction(
  'fetchCorpusesByParentId',
  {reportsBy: 'valueOrOnFailed'},
  async ({dispatch, read, params}: ActionContext<ParamsOf<'wexaFetchCorpusesByParentId'>>) => {
    const {parentId: parent, pagingMode} = params;
    const {corpusList, corpusIds, totalCnt} = await read(api.fetchCorpusesByParentId, params);
    dispatch(
      batchActions([
        action('ADD_CORPUS_INFOS', {corpusList}),
        action('ADD_CORPUS_IDS_BY_PARENT', {parent, corpusIds, totalCnt, pagingMode}),
      ]),
    );
    return {length: corpusIds.length, totalCnt, corpusList};
  },
);

/** Resolves with the numbers of articles and authors for each week of a month. Stores nothing. */
export const fetchWeeklyCorpusStatDatas = asyncAction(
  'fetchWeeklyCorpusStatDatas',
  {reportsBy: 'callbacks'},
  ({read, params}: ActionContext<ParamsOf<'wexaFetchWeeklyCorpusStatDatas'>>) =>
    read(api.fetchWeeklyCorpusStatDatas, params),
);

/** Resolves with the members who handed in homework and those who didn't. Stores nothing. */
export const fetchWeeklyCorpusUserDatas = asyncAction(
  'fetchWeeklyCorpusUserDatas',
  {reportsBy: 'valueOrOnFailed'},
  ({read, params}: ActionContext<ParamsOf<'wexaFetchWeeklyCorpusUserDatas'>>) =>
    read(api.fetchWeeklyCorpusUserDatas, params),
);
export const fetchTopicCorpusUserDatas = asyncAction(
  'fetchTopicCorpusUserDatas',
  {reportsBy: 'valueOrOnFailed'},
  ({read, params}: ActionContext<ParamsOf<'wexaFetchTopicCorpusUserDatas'>>) =>
    read(api.fetchTopicCorpusUserDatas, params),
);

type Asked = Pick<ParamsOf<'wexaFetchGroupHomeworkFeeds'>, 'sortBy' | 'sortOrder'>;

const askInOrder = (list: string, {sortBy, sortOrder}: Asked) => trackLatestRequest(list, [sortBy, sortOrder]);

/** Stores the articles, their list and their authors' pen names in the group. */
const storeArticles = ({statusInfos, userList}: api.CorpusArticles, list: PlainAction | false, groupId?: string) =>
  batchActions([
    action('ADD_STATUSLIST_DATAS', {datas: statusInfos}),
    ...(list ? [list] : []),
    ...(groupId
      ? [
          action('ADD_USER_PENNAME_OF_GROUP', {
            groupId,
            penNameInfos: statusInfos.map(({penName, creator}) => ({penName, userId: creator?.objectId})),
          }),
        ]
      : []),
    ...addUsers(userList),
  ]);

export const fetchWeeklyCorpusFeedDatas = asyncAction(
  'fetchWeeklyCorpusFeedDatas',
  {reportsBy: 'callbacks'},
  async ({dispatch, read, params}: ActionContext<ParamsOf<'wexaFetchWeeklyCorpusFeedDatas'>>) => {
    const {groupId, year, month, week, markup} = params;
    const pagingMode = getPagingMode(params);
    const place = {corpusType: 'weekly', groupId, year, month, week} as const;
    const isWanted = askInOrder(corpusKey(place, markup), params);
    const articles = await read(api.fetchWeeklyCorpusFeedDatas, params);
    const {statusIds, totalCnt} = articles;
    const list = action('ADD_GROUP_CORPUS_STATUS', {...place, statusIds, markup, pagingMode});
    dispatch(storeArticles(articles, isWanted() && list, groupId));
    return {totalCnt};
  },
);

export const fetchTopicCorpusFeedDatas = asyncAction(
  'fetchTopicCorpusFeedDatas',
  {reportsBy: 'callbacks'},
  async ({dispatch, getState, read, params}: ActionContext<ParamsOf<'wexaFetchTopicCorpusFeedDatas'>>) => {
    const {corpusId, markup} = params;
    const pagingMode = getPagingMode(params);
    const place = {corpusType: 'topic', corpusId} as const;
    const isWanted = askInOrder(corpusKey(place, markup), params);
    const articles = await read(api.fetchTopicCorpusFeedDatas, params);
    const {statusIds, totalCnt, length} = articles;
    const list = action('ADD_GROUP_CORPUS_STATUS', {...place, statusIds, markup, pagingMode});
    dispatch(storeArticles(articles, isWanted() && list, corpusInfoById(getState(), corpusId).parent));
    return {totalCnt, length};
  },
);

export const fetchGroupHomeworkFeeds = asyncAction(
  'fetchGroupHomeworkFeeds',
  {reportsBy: 'callbacks'},
  async ({dispatch, read, params}: ActionContext<ParamsOf<'wexaFetchGroupHomeworkFeeds'>>) => {
    const {groupId, markup} = params;
    const pagingMode = getPagingMode(params);
    const isWanted = askInOrder(groupHomeworkKey(groupId, markup), params);
    const articles = await read(api.fetchGroupHomeworkFeeds, params);
    const {statusIds, totalCnt} = articles;
    const list = action('ADD_GROUP_HOMEWORK_FEEDS', {groupId, statusIds, markup, pagingMode});
    dispatch(storeArticles(articles, isWanted() && list, groupId));
    return {totalCnt};
  },
);

export const fetchUserGroupHomeworkFeeds = asyncAction(
  'fetchUserGroupHomeworkFeeds',
  {reportsBy: 'callbacksAndRejection'},
  async ({dispatch, read, params}: ActionContext<ParamsOf<'wexaFetchUserGroupHomeworkFeeds'>>) => {
    const {userId, groupId, pagingMode} = params;
    const {statusInfos, totalCnt} = await read(api.fetchUserGroupHomeworkFeeds, params);
    const statusIds = statusInfos.flatMap(({status}) => status?.id ?? []);
    dispatch(
      batchActions([
        action('ADD_STATUSLIST_DATAS', {datas: statusInfos}),
        action('ADD_USER_GROUP_HOMEWORK_FEEDS', {userId, groupId, statusIds, pagingMode}),
      ]),
    );
    return {length: statusInfos.length, totalCnt};
  },
);
