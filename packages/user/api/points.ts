import {calling, reading} from '@/packages/common/cloud/calls';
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

export const fetchTermStars = reading('wexaFetchTermStars', ({starList, totalCnt}) => {
  const rows = rowsOf(starList) as StarUserRow[];
  return {
    starIds: rows.flatMap(({star}) => id.read(star) ?? []),
    starInfos: rows.map(({star}) => Star.parseAsImmutable(star)),
    users: rows.map(({userInfo, userDetailInfo}) => parsePair(userInfo, userDetailInfo)),
    totalCnt: take(count, totalCnt),
    length: rows.length,
  };
});

const rawStar = object<RawStar>({
  objectId: words,
  starUserId: words,
  termCnt: count,
  curStar: flag,
  type: words,
  createdAt: date,
});

export const searchStarUsers = calling('wexaSearchUsersInStar', answer =>
  rowsOf(answer).map(({user, star}) => ({...parsePair(user, user?.detail), starInfo: rawStar.read(star)})),
);

export const addNewSuperStar = calling('wexaAddStar', ({star}) => {
  const {objectId, starUserId, termCnt, curStar} = need(rawStar, star);
  const termtotalCnt = 'termtotalCnt' in star ? number.read(star.termtotalCnt) : undefined;
  return {
    starInfos: [Star.parseAsImmutable(star as RawStar)],
    starIds: [objectId],
    userIds: [starUserId],
    starObj: {termtotalCnt, curStar, termCnt},
  };
});

export const fetchUserIntegralDetails = reading('wexaFetchUserIntegralDetails', answer => ({
  integralDetails: rowsOf(answer.integralDetails).map(entry => IntegralDetail.parseAsImmutable(entry)),
  cumulativePoint: take(count, answer.cumulativePoint),
  availablePoint: take(count, answer.availablePoint),
  totalCnt: take(count, answer.totalCnt),
}));

export const manageIntegral = calling('wexaManageIntegral');

export async function handleIntegral(params: ParamsOf<'wexaHandleIntegral'>) {
  const {constraintId, constraintType, action, payload} = params;
  const {point} = await runCloudFunc('wexaHandleIntegral', {constraintId, constraintType, action, payload});
  return {point: need(number, point)};
}

export const fetchStatDataRankList = reading('wexaFetchUserStatRankList');

type RankRow = Omit<AnswerOf<'wexaFetchUserStatRankList'>['rankList'][number], 'user'>;

const ranks = array(object<RankRow>({userId: words, rankValue: count}));

/** Splits each row into its user and the rest. */
export function parseIncomingUserStatDataRankList(answer: Partial<AnswerOf<'wexaFetchUserStatRankList'>>) {
  const rows = rowsOf(answer.rankList);
  return {
    rankList: need(ranks, rows),
    userList: rows.map(({user}) => parsePlainPair(user, user?.detail)),
    totalCnt: take(count, answer.totalCnt),
  };
}

const position = object<AnswerOf<'wexaFetchUserStatRankPosition'>>({rank: count, rankValue: count});

export const fetchUserStatRankPosition = reading('wexaFetchUserStatRankPosition', answer => need(position, answer));
