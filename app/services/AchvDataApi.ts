import type {ParamsFor} from '@/packages/common/cloud/run';
import type {AnswerOf, CommonParams, FunctionName} from '@/packages/common/contract';
import type {RecommendedColumnFeed, RecommendedPlateFeed, RecommendModule} from '@/packages/common/contract/discovery';
import {array, isObject, object, parse, type Schemas, text, textOrEmpty, union} from '@/packages/common/schemas';
import {activeUserId} from '@/packages/user/selectors/session';
import {runCloudFunc} from './cloud';
import {getStore} from './currentStore';
import {readRankBoard} from './rankBoard';
import {ALREADY_FETCHING, CachedCloudCall, removeCache} from './responseCache';

/** Whether a response is an object with at least one field. `fromCache` doesn't count, because the cache adds it. */
const hasFields = (value: unknown) => isObject(value) && Object.keys(value).some(part => part !== 'fromCache');

interface FetchOptions<N extends FunctionName> {
  isUsable?: (answer: AnswerOf<N>) => boolean;
  keyedBy?: object;
}

/**
 * Fetches the data of one section of a page, from the cache unless `noCache` is set. Throws if the response can't be
 * used, and deletes it from the cache.
 */
async function fetchUsable<N extends FunctionName>(
  name: N,
  given: ParamsFor<N>,
  {isUsable = hasFields, keyedBy}: FetchOptions<N> = {},
): Promise<AnswerOf<N>> {
  const {noCache, ...asked} = given;
  // a copy, because `runCloudFunc` adds fields to its parameters
  const params = {...asked} as ParamsFor<N>;
  const key = keyedBy ?? asked;
  const answer = await (noCache ? runCloudFunc(name, params) : CachedCloudCall(name, params, key));
  const isGood = isUsable(answer);
  // delete a cached response that is older than this one or can't be used
  if (noCache || !isGood) removeCache(name, key);
  if (isGood) return answer;
  throw new TypeError('unusable response');
}

/**
 * Calls `fetchBlock`, and repeats the call without the cache if it fails with `ALREADY_FETCHING`: the app may have
 * ended during the request that the cache counts as running.
 */
export const fetchOrBypassCache = <P extends object, A>(
  fetchBlock: (params: P & CommonParams) => Promise<A>,
  params: P,
): Promise<A> =>
  fetchBlock(params).catch(error => {
    if (error?.code !== ALREADY_FETCHING.code) throw error;
    return fetchBlock({...params, noCache: true});
  });

type CampusAnswer = AnswerOf<'wexaFetchCampusAchvData'> & {fromCache?: true};

const hasData = {isUsable: (answer?: {data?: object}) => hasFields(answer?.data)};

export const fetchUserAchvData = ({userId, noCache}: ParamsFor<'wexaFetchUserAchvDatas'>) =>
  fetchUsable('wexaFetchUserAchvDatas', {userId, noCache});

export const fetchFindIndexAchvData = ({userId, noCache}: ParamsFor<'wexaFetchFindIndexAchvData'> = {}) =>
  fetchUsable('wexaFetchFindIndexAchvData', {userId, noCache}, hasData).then(({data}) => data);

export const fetchFindHomeAchvData = (params: CommonParams) =>
  fetchUsable('wexaFetchFindHomeAchvData', params, hasData).then(({data}) => data);

const creator = object<{nickname: string}>({nickname: textOrEmpty});
const module: Schemas<Omit<RecommendModule, 'datas'>> = {
  type: textOrEmpty,
  groupId: textOrEmpty,
  title: textOrEmpty,
  iconName: text,
  iconUri: text,
};
const recommendedFeed = object<RecommendedPlateFeed>({
  feed: object<RecommendedPlateFeed['feed']>({
    id: textOrEmpty,
    title: textOrEmpty,
    abstract: textOrEmpty,
    cover: textOrEmpty,
  }),
  creator,
  contributes: array(object<{groupId: string; columnName: string}>({groupId: textOrEmpty, columnName: textOrEmpty})),
});
const recommendedCard = object<RecommendedColumnFeed>({
  objectId: textOrEmpty,
  cover: textOrEmpty,
  title: textOrEmpty,
  creator,
});
const plate = object<RecommendModule & {type: 'plate'}>({...module, datas: array(recommendedFeed)});
const column = object<RecommendModule & {type: 'interest'}>({...module, datas: array(recommendedCard)});
const modules = array(union<RecommendModule>(({type}) => (type === 'plate' ? plate : column)));

export async function fetchFindHomeRecommendData(params: ParamsFor<'wexaFetchFindHomeRecommendData'>) {
  const {noCache: _, ...asked} = params;
  // the cache key contains "[object Object]" for every object, so it needs `content` as a string
  const keyedBy = {...asked, content: JSON.stringify(params.content)};
  const isUsable = (answer?: {data: unknown}) => Boolean(modules.read(answer?.data));
  const {data} = await fetchUsable('wexaFetchFindHomeRecommendData', params, {isUsable, keyedBy});
  return parse(modules, data);
}

export const fetchFindRankAchvData = (params: CommonParams) =>
  fetchUsable('wexaFetchFindRankAchvData', params, hasData).then(({data}) => readRankBoard(data));

/** Fetches a school's page, and puts the school and the user's membership into the store. */
export async function fetchCampusAchvData({groupId, from, noCache}: ParamsFor<'wexaFetchCampusAchvData'>) {
  const store = getStore();
  const userId = store && activeUserId(store.getState());
  const asked = {groupId, from, ...(userId && {userId}), noCache};
  const {fromCache, ...answer}: CampusAnswer = await fetchUsable('wexaFetchCampusAchvData', asked);
  if (!fromCache && store && answer.schoolInfo) {
    const {localAddGroupInfo, localAddGroupMember} = await import('@/packages/content/actions/groupMaking');
    const {member, ...groupInfo} = answer.schoolInfo;
    await store.dispatch(localAddGroupInfo({groupInfo}));
    if (member) await store.dispatch(localAddGroupMember({groupId: groupInfo.id, member}));
  }
  return answer;
}

export const fetchCampusRankData = (params: ParamsFor<'wexaFetchCampusRankData'>) => {
  const {groupId, schoolCode, from, noCache} = params;
  return fetchUsable('wexaFetchCampusRankData', {groupId, schoolCode, from, noCache});
};

export const fetchCampusSquareAchvData = ({groupId, noCache}: ParamsFor<'wexaFetchCampusSquareAchvData'> = {}) =>
  fetchUsable('wexaFetchCampusSquareAchvData', {groupId, noCache});

export const fetchRecommendBanners = (params: ParamsFor<'wexaFetchRecommendBanners'>) =>
  fetchUsable('wexaFetchRecommendBanners', params, {isUsable: Array.isArray});

export {removeCache} from './responseCache';
