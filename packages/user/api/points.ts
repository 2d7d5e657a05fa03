import {runCloudFunc} from '@/packages/common/cloud/run';
import type {AnswerOf, ParamsOf} from '@/packages/common/contract';
import type {StarUserRow} from '@/packages/common/contract/points';
import {IntegralDetail} from '../records/IntegralDetail';
import {Star} from '../records/Star';
import {parsePair, parsePlainPair, type UserPair} from './pairs';

export const fetchStar = (_params?: object): Promise<StarUserRow[]> => runCloudFunc('wexaGetSuperStar');
fetchStar.cloudFuncName = 'wexaGetSuperStar';

/** The star user comes last. */
export function parseIncomingSuperStar(rows: StarUserRow[]): {user?: UserPair; starInfo?: Star} {
  const row = rows.at(-1);
  return row ? {user: parsePair(row.userInfo, row.userDetailInfo), starInfo: Star.parseAsImmutable(row.star)} : {};
}

export async function fetchTermStars(params: ParamsOf<'wexaFetchTermStars'>) {
  const {starList, totalCnt} = await runCloudFunc('wexaFetchTermStars', params);
  const rows: StarUserRow[] = starList;
  return {
    starIds: rows.map(({star}) => star.objectId),
    starInfos: rows.map(({star}) => Star.parseAsImmutable(star)),
    users: rows.map(({userInfo, userDetailInfo}) => parsePair(userInfo, userDetailInfo)),
    totalCnt,
    length: rows.length,
  };
}
fetchTermStars.cloudFuncName = 'wexaFetchTermStars';

export async function searchStarUsers(params: ParamsOf<'wexaSearchUsersInStar'>) {
  const rows = await runCloudFunc('wexaSearchUsersInStar', params);
  return rows.map(({user, star}) => ({...parsePair(user, user.detail), starInfo: star}));
}

export async function addNewSuperStar(params: ParamsOf<'wexaAddStar'>) {
  const {star} = await runCloudFunc('wexaAddStar', params);
  const {objectId, starUserId, termtotalCnt, curStar, termCnt} = star;
  return {
    starInfos: [Star.parseAsImmutable(star)],
    starIds: [objectId as string],
    userIds: [starUserId as string],
    starObj: {termtotalCnt, curStar, termCnt},
  };
}

export async function fetchUserIntegralDetails(params: ParamsOf<'wexaFetchUserIntegralDetails'>) {
  const answer = await runCloudFunc('wexaFetchUserIntegralDetails', params);
  const {integralDetails, cumulativePoint, availablePoint, totalCnt} = answer;
  return {
    integralDetails: integralDetails.map(IntegralDetail.parseAsImmutable),
    cumulativePoint,
    availablePoint,
    totalCnt,
  };
}
fetchUserIntegralDetails.cloudFuncName = 'wexaFetchUserIntegralDetails';

export const manageIntegral = (params: ParamsOf<'wexaManageIntegral'>) => runCloudFunc('wexaManageIntegral', params);

export const handleIntegral = (params: ParamsOf<'wexaHandleIntegral'>) => {
  const {constraintId, constraintType, action, payload} = params;
  return runCloudFunc('wexaHandleIntegral', {constraintId, constraintType, action, payload});
};

export const fetchStatDataRankList = (params: ParamsOf<'wexaFetchUserStatRankList'>) =>
  runCloudFunc('wexaFetchUserStatRankList', {...params});
fetchStatDataRankList.cloudFuncName = 'wexaFetchUserStatRankList';

/** Splits each row into its user and the rest. */
export function parseIncomingUserStatDataRankList(answer: Partial<AnswerOf<'wexaFetchUserStatRankList'>>) {
  const {rankList = [], totalCnt = 0} = answer;
  return {
    rankList: rankList.map(({user: _user, ...row}) => row),
    userList: rankList.map(({user}) => parsePlainPair(user, user?.detail)),
    totalCnt,
  };
}

export const fetchUserStatRankPosition = (params: ParamsOf<'wexaFetchUserStatRankPosition'>) =>
  runCloudFunc('wexaFetchUserStatRankPosition', {...params});
fetchUserStatRankPosition.cloudFuncName = 'wexaFetchUserStatRankPosition';
