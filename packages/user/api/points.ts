import {createCacheableCall, createCloudCall} from '@/packages/common/cloud/calls';
import {runCloudFunc} from '@/packages/common/cloud/run';
import type {AnswerOf, ParamsOf} from '@/packages/common/contract';
import type {RawStar, StarUserRow} from '@/packages/common/contract/points';
import {
  array,
  count,
  flag,
  id,
  number,
  object,
  parse,
  parseRequired,
  rowsOf,
  textOrEmpty,
  timeOrEmpty,
} from '@/packages/common/schemas';
import {IntegralDetail} from '../records/IntegralDetail';
import {Star} from '../records/Star';
import {parseUserFields, parseUserRecords, type UserRecords} from './userRecords';

/** The response lists the star school first and the star user last. */
export const fetchStar = async (_params?: object) =>
  rowsOf(await runCloudFunc('wexaGetSuperStar', {})) as StarUserRow[];
fetchStar.cloudFuncName = 'wexaGetSuperStar';

export function parseIncomingSuperStar(rows: StarUserRow[]): {user?: UserRecords; starInfo?: Star} {
  const row = rows.at(-1);
  return row
    ? {user: parseUserRecords(row.userInfo, row.userDetailInfo), starInfo: Star.parseAsImmutable(row.star)}
    : {};
}

export const fetchTermStars = createCacheableCall('wexaFetchTermStars', ({starList, totalCnt}) => {
  const rows = rowsOf(starList) as StarUserRow[];
  return {
    starIds: rows.flatMap(({star}) => id.read(star) ?? []),
    starInfos: rows.map(({star}) => Star.parseAsImmutable(star)),
    users: rows.map(({userInfo, userDetailInfo}) => parseUserRecords(userInfo, userDetailInfo)),
    totalCnt: parse(count, totalCnt),
    length: rows.length,
  };
});

const rawStar = object<RawStar>({
  objectId: textOrEmpty,
  starUserId: textOrEmpty,
  termCnt: count,
  curStar: flag,
  type: textOrEmpty,
  createdAt: timeOrEmpty,
});

export const searchStarUsers = createCloudCall('wexaSearchUsersInStar', answer =>
  rowsOf(answer).map(({user, star}) => ({...parseUserRecords(user, user?.detail), starInfo: rawStar.read(star)})),
);

export const addNewSuperStar = createCloudCall('wexaAddStar', ({star}) => {
  const {objectId, starUserId, termCnt, curStar} = parseRequired(rawStar, star);
  const termtotalCnt = 'termtotalCnt' in star ? number.read(star.termtotalCnt) : undefined;
  return {
    starInfos: [Star.parseAsImmutable(star as RawStar)],
    starIds: [objectId],
    userIds: [starUserId],
    starObj: {termtotalCnt, curStar, termCnt},
  };
});

export const fetchUserIntegralDetails = createCacheableCall('wexaFetchUserIntegralDetails', answer => ({
  integralDetails: rowsOf(answer.integralDetails).map(entry => IntegralDetail.parseAsImmutable(entry)),
  cumulativePoint: parse(count, answer.cumulativePoint),
  availablePoint: parse(count, answer.availablePoint),
  totalCnt: parse(count, answer.totalCnt),
}));

export const manageIntegral = createCloudCall('wexaManageIntegral');

export async function handleIntegral(params: ParamsOf<'wexaHandleIntegral'>) {
  const {constraintId, constraintType, action, payload} = params;
  const {point} = await runCloudFunc('wexaHandleIntegral', {constraintId, constraintType, action, payload});
  return {point: parseRequired(number, point)};
}

export const fetchStatDataRankList = createCacheableCall('wexaFetchUserStatRankList');

type RankRow = Omit<AnswerOf<'wexaFetchUserStatRankList'>['rankList'][number], 'user'>;

const ranks = array(object<RankRow>({userId: textOrEmpty, rankValue: count}));

/** Splits each row of the ranking into the user and the user's value. */
export function parseIncomingUserStatDataRankList(answer: Partial<AnswerOf<'wexaFetchUserStatRankList'>>) {
  const rows = rowsOf(answer.rankList);
  return {
    rankList: parseRequired(ranks, rows),
    userList: rows.map(({user}) => parseUserFields(user, user?.detail)),
    totalCnt: parse(count, answer.totalCnt),
  };
}

const position = object<AnswerOf<'wexaFetchUserStatRankPosition'>>({rank: count, rankValue: count});

export const fetchUserStatRankPosition = createCacheableCall('wexaFetchUserStatRankPosition', answer =>
  parseRequired(position, answer),
);
