import type {TeacherIdentify} from '@/packages/common/contract/education';
import type {WalletInfo} from '@/packages/common/contract/wallet';
import {initialMaxTime, timeOf} from '@/packages/common/dateFormat';
import {memoized} from '@/packages/common/memoized';
import {plain} from '@/packages/common/plain';
import type {RootState} from '@/packages/common/state';
import type {IntegralDetailFields} from '../records/IntegralDetail';
import type {AchvDatas, EducationRecord, InviteInfo, Invites, ListWithTotal, Medals} from '../records/UserState';
import {activeUserId} from './session';

const nothing = {};
const noRows: any[] = [];
const noInviteRecords: Invites = {};
const noRanking = {datas: noRows};

export const getUserInviteRecords = (state: RootState, userId?: string): Invites =>
  (userId && state.user.inviteRecord.get(userId)) || noInviteRecords;
export const getUserInviteInfo = (state: RootState, userId?: string): InviteInfo =>
  (userId && state.user.inviteInfo.get(userId)) || nothing;
export const getTeacherIdentifyInfo = (state: RootState, userId?: string): Partial<TeacherIdentify> =>
  (userId && state.user.teacherIdentifyRecord.get(userId)) || nothing;
export const getUserAchvDatas = (state: RootState, userId?: string): AchvDatas =>
  (userId && state.user.achvDatas.get(userId)) || nothing;
export const getUserMedal = (state: RootState, userId?: string): Medals =>
  (userId && state.user.medalInfo.get(userId)) || noRows;
export const getUserWallet = (state: RootState): Partial<WalletInfo> => state.user.activeUserWallet;

/** A user's point history, newest first: all entries or those of one type. */
export const getUserIntegralDetails = memoized(({user}, userId?: string, actionType = 'all') =>
  (user.integralDetails.get(`${userId}_${actionType}`) ?? [])
    .flatMap(id => user.integralDetailById.get(id) ?? [])
    .map(entry => plain<IntegralDetailFields>(entry))
    .sort((first, second) => timeOf(second.createdAt) - timeOf(first.createdAt)),
);

/** The stored comments or reviews that a user has written. */
export const getUserSocialList = (state: RootState, userId?: string, kind?: 'comments' | 'reviews') =>
  userId && kind ? state.user.socialInfoList.get(userId)?.[kind] : undefined;

/** The `maxTime` for the next page of a user's comments or reviews: the time of the oldest stored one. */
export const getUserSocialListMaxTime = (state: RootState, userId?: string, kind?: 'comments' | 'reviews'): string =>
  getUserSocialList(state, userId, kind)?.at(-1)?.createdAt ?? initialMaxTime();

export interface RankingKey {
  userType?: string;
  statType?: string;
  period?: string;
  areaCode?: string;
}

/** The key under which a ranking of users is stored. */
export const statDataRankPath = ({userType, statType, period, areaCode}: RankingKey): string =>
  [userType, statType, period, areaCode].filter(Boolean).join('_');

export const rankListAt = ({user}: RootState, path: string): ListWithTotal & {datas: any[]} =>
  user.statDataRank.get(path) ?? noRanking;

export const getStatDataRankList = (state: RootState, ranking: RankingKey = {}) =>
  rankListAt(state, statDataRankPath(ranking));

const monthsOf = (begin: unknown, other: [number, number]): number => {
  const [year, month] = Array.isArray(begin) ? begin : other;
  return Number(year) * 12 + Number(month);
};

const byTimeAtSchool = (first: EducationRecord, second: EducationRecord) =>
  monthsOf(second.beginTime, [1900, 1]) - monthsOf(first.beginTime, [1900, 1]) ||
  monthsOf(second.endTime, [2100, 1]) - monthsOf(first.endTime, [2100, 1]) ||
  timeOf(first.createdAt) - timeOf(second.createdAt);

/** A user's schools, latest first. */
export const getUserEducationList = memoized((state, userId?: string): EducationRecord[] =>
  [...(state.user.educationInfo.get(userId ?? activeUserId(state) ?? '') ?? [])].sort(byTimeAtSchool),
);

/**
 * The signed-in user's schools, for `injectedProps`. `getUserEducationList` can't be used there: it would take the
 * container's props, which are the second argument, for a user id.
 */
export const getOwnEducationList = (state: Parameters<typeof getUserEducationList>[0]) => getUserEducationList(state);
