import {runCloudFunc} from '@/packages/common/cloud/run';
import type {AnswerOf, ParamsOf} from '@/packages/common/contract';
import type {RawStar, StarUserRow} from '@/packages/common/contract/points';
import {array, count, date, flag, id, need, number, object, rowsOf, take, words} from '@/packages/common/kinds';
import {IntegralDetail} from '../records/IntegralDetail';
import {Star} from '../records/Star';
import {parsePair, parsePlainPair, type UserPair} from './pairs';

/** The star user comes last, behind the star school. */
export const fetchStar = async (_params?: object) =>
  rowsOf(await runCloudFunc('wexaGetSuperStar', {})) as StarUserRow[];
fetchStar.cloudFuncName = 'wexaGetSuperStar';

export function parseIncomingSuperStar(rows: StarUserRow[]): {user?: UserPair; starInfo?: Star} {
  const row = rows.at(-1);
  return row ? {user: parsePair(row.userInfo, row.userDetailInfo), starInfo: Star.parseAsImmutable(row.star)} : {};
}

export async function fetchTermStars(params: ParamsOf<'wexaFetchTermStars'>) {
  const {starList, totalCnt} = await runCloudFunc('wexaFetchTermStars', params);
  const rows = rowsOf(starList) as StarUserRow[];
  return {
    starIds: rows.flatMap(({star}) => id.read(star) ?? []),
    starInfos: rows.map(({star}) => Star.parseAsImmutable(star)),
    users: rows.map(({userInfo, userDetailInfo}) => parsePair(userInfo, userDetailInfo)),
    totalCnt: take(count, totalCnt),
    length: rows.length,
  };
}
fetchTermStars.cloudFuncName = 'wexaFetchTermStars';

const rawStar = object<RawStar>({
  objectId: words,
  starUserId: words,
  termCnt: count,
  curStar: flag,
  type: words,
  createdAt: date,
});

export async function searchStarUsers(params: ParamsOf<'wexaSearchUsersInStar'>) {
  const rows = rowsOf(await runCloudFunc('wexaSearchUsersInStar', params));
  return rows.map(({user, star}) => ({
    ...parsePair(user, user?.detail),
    starInfo: rawStar.read(star),
  }));
}

export async function addNewSuperStar(params: ParamsOf<'wexaAddStar'>) {
  const {star} = await runCloudFunc('wexaAddStar', params);
  const {objectId, starUserId, termCnt, curStar} = need(rawStar, star);
  const termtotalCnt = 'termtotalCnt' in star ? number.read(star.termtotalCnt) : undefined;
  return {
    starInfos: [Star.parseAsImmutable(star as RawStar)],
    starIds: [objectId],
    userIds: [starUserId],
    starObj: {termtotalCnt, curStar, termCnt},
  };
}

export async function fetchUserIntegralDetails(params: ParamsOf<'wexaFetchUserIntegralDetails'>) {
  const answer = await runCloudFunc('wexaFetchUserIntegralDetails', params);
  const {integralDetails, cumulativePoint, availablePoint, totalCnt} = answer;
  return {
    integralDetails: rowsOf(integralDetails).map(entry => IntegralDetail.parseAsImmutable(entry)),
    cumulativePoint: take(count, cumulativePoint),
    availablePoint: take(count, availablePoint),
    totalCnt: take(count, totalCnt),
  };
}
fetchUserIntegralDetails.cloudFuncName = 'wexaFetchUserIntegralDetails';

export const manageIntegral = (params: ParamsOf<'wexaManageIntegral'>) => runCloudFunc('wexaManageIntegral', params);

export async function handleIntegral(params: ParamsOf<'wexaHandleIntegral'>) {
  const {constraintId, constraintType, action, payload} = params;
  const {point} = await runCloudFunc('wexaHandleIntegral', {constraintId, constraintType, action, payload});
  return {point: need(number, point)};
}

export const fetchStatDataRankList = (params: ParamsOf<'wexaFetchUserStatRankList'>) =>
  runCloudFunc('wexaFetchUserStatRankList', {...params});
fetchStatDataRankList.cloudFuncName = 'wexaFetchUserStatRankList';

type RankRow = Omit<AnswerOf<'wexaFetchUserStatRankList'>['rankList'][number], 'user'>;

const ranks = array(object<RankRow>({userId: words, rankValue: count}));

/** Splits each row into its user and the rest. */
export function parseIncomingUserStatDataRankList(answer: Partial<AnswerOf<'wexaFetchUserStatRankList'>>) {
  const rows = rowsOf(answer.rankList ?? []);
  return {
    rankList: need(ranks, rows),
    userList: rows.map(({user}) => parsePlainPair(user, user?.detail)),
    totalCnt: take(count, answer.totalCnt),
  };
}

const position = object<AnswerOf<'wexaFetchUserStatRankPosition'>>({rank: count, rankValue: count});

export const fetchUserStatRankPosition = async (params: ParamsOf<'wexaFetchUserStatRankPosition'>) =>
  need(position, await runCloudFunc('wexaFetchUserStatRankPosition', {...params}));
fetchUserStatRankPosition.cloudFuncName = 'wexaFetchUserStatRankPosition';
