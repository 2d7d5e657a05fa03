import type {ParamsFor} from '@/packages/common/cloud/run';
import type {AnswerOf, CommonParams, FunctionName} from '@/packages/common/contract';
import type {RecommendedCard, RecommendedFeed, RecommendModule} from '@/packages/common/contract/discovery';
import {array, choice, isObject, type Kinds, object, take, text, words} from '@/packages/common/kinds';
import {activeUserId} from '@/packages/user/selectors/session';
import {runCloudFunc} from './cloud';
import {getStore} from './currentStore';
import {readRankBoard} from './rankBoard';
import {BUSY, CachedCloudCall, removeCache} from './storedAnswers';

/** Every block of a page has its parts, if only empty ones. */
const hasParts = (value: unknown) => isObject(value) && Object.keys(value).some(part => part !== 'fromCache');

interface Reading<N extends FunctionName> {
  isUsable?: (answer: AnswerOf<N>) => boolean;
  keyedBy?: object;
}

/**
 * Reads a block of a page, from the local cache unless the caller wants it fresh. An answer that can't be used is a
 * failure, and isn't given again.
 */
async function read<N extends FunctionName>(
  name: N,
  given: ParamsFor<N>,
  {isUsable = hasParts, keyedBy}: Reading<N> = {},
): Promise<AnswerOf<N>> {
  const {noCache, ...asked} = given;
  // the call writes into its own
  const params = {...asked} as ParamsFor<N>;
  const key = keyedBy ?? asked;
  const answer = await (noCache ? runCloudFunc(name, params) : CachedCloudCall(name, params, key));
  const isGood = isUsable(answer);
  // after a newer answer the kept one is old
  if (noCache || !isGood) removeCache(name, key);
  if (isGood) return answer;
  throw new TypeError('unusable answer');
}

/**
 * Reads through the cache, and past it when the answer is said to be on its way already: the end of the application may
 * have cut that off.
 */
export const readSurely = <P extends object, A>(
  fetchBlock: (params: P & CommonParams) => Promise<A>,
  params: P,
): Promise<A> =>
  fetchBlock(params).catch(error => {
    if (error?.code !== BUSY.code) throw error;
    return fetchBlock({...params, noCache: true});
  });

type CampusAnswer = AnswerOf<'wexaFetchCampusAchvData'> & {fromCache?: true};

const hasData = {isUsable: (answer?: {data?: object}) => hasParts(answer?.data)};

export const fetchUserAchvData = ({userId, noCache}: ParamsFor<'wexaFetchUserAchvDatas'>) =>
  read('wexaFetchUserAchvDatas', {userId, noCache});

export const fetchFindIndexAchvData = ({userId, noCache}: ParamsFor<'wexaFetchFindIndexAchvData'> = {}) =>
  read('wexaFetchFindIndexAchvData', {userId, noCache}, hasData).then(({data}) => data);

export const fetchFindHomeAchvData = (params: CommonParams) =>
  read('wexaFetchFindHomeAchvData', params, hasData).then(({data}) => data);

const creator = object<{nickname: string}>({nickname: words});
const module: Kinds<Omit<RecommendModule, 'datas'>> = {
  type: words,
  groupId: words,
  title: words,
  iconName: text,
  iconUri: text,
};
const recommendedFeed = object<RecommendedFeed>({
  feed: object<RecommendedFeed['feed']>({id: words, title: words, abstract: words, cover: words}),
  creator,
  contributes: array(object<{groupId: string; columnName: string}>({groupId: words, columnName: words})),
});
const recommendedCard = object<RecommendedCard>({objectId: words, cover: words, title: words, creator});
const plate = object<RecommendModule & {type: 'plate'}>({...module, datas: array(recommendedFeed)});
const column = object<RecommendModule & {type: 'interest'}>({...module, datas: array(recommendedCard)});
const modules = array(choice<RecommendModule>(({type}) => (type === 'plate' ? plate : column)));

export async function fetchFindHomeRecommendData(params: ParamsFor<'wexaFetchFindHomeRecommendData'>) {
  const {noCache: _, ...asked} = params;
  // an object, which a key of the cache would not tell from another one
  const keyedBy = {...asked, content: JSON.stringify(params.content)};
  const isUsable = (answer?: {data: unknown}) => Boolean(modules.read(answer?.data));
  const {data} = await read('wexaFetchFindHomeRecommendData', params, {isUsable, keyedBy});
  return take(modules, data);
}

export const fetchFindRankAchvData = (params: CommonParams) =>
  read('wexaFetchFindRankAchvData', params, hasData).then(({data}) => readRankBoard(data));

/** A school's page. The school and the reader's membership are stored too. */
export async function fetchCampusAchvData({groupId, from, noCache}: ParamsFor<'wexaFetchCampusAchvData'>) {
  const store = getStore();
  const userId = store && activeUserId(store.getState());
  const asked = {groupId, from, ...(userId && {userId}), noCache};
  const {fromCache, ...answer}: CampusAnswer = await read('wexaFetchCampusAchvData', asked);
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
  return read('wexaFetchCampusRankData', {groupId, schoolCode, from, noCache});
};

export const fetchCampusSquareAchvData = ({groupId, noCache}: ParamsFor<'wexaFetchCampusSquareAchvData'> = {}) =>
  read('wexaFetchCampusSquareAchvData', {groupId, noCache});

export const fetchRecommendBanners = (params: ParamsFor<'wexaFetchRecommendBanners'>) =>
  read('wexaFetchRecommendBanners', params, {isUsable: Array.isArray});

export {removeCache} from './storedAnswers';
