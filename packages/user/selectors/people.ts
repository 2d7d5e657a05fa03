import {timeOf} from '@/packages/common/dateFormat';
import {memoized} from '@/packages/common/memoized';
import {plain} from '@/packages/common/plain';
import type {RootState} from '@/packages/common/state';
import type {FollowStatus} from '../followStatus';
import type {StarFields} from '../records/Star';
import type {UserDetailFields} from '../records/UserDetail';
import type {UserInfoFields} from '../records/UserInfo';
import {userDetailById, userInfoById} from './session';

export interface StarUser {
  starInfo: StarFields;
  starUserInfo: UserInfoFields;
  starUserDetailInfo: UserDetailFields;
}

export const isSysAdmin = (state: RootState, userId?: string) => userInfoById(state, userId).type === 'sysAdmin';

export const getMaleCount = (state: RootState, userIds: string[] = []): number =>
  userIds.filter(id => userInfoById(state, id).gender === 1).length;

export const getUserFollowers = (state: RootState, userId: string) => state.user.followers.get(userId)?.followers;
export const getUserFollowees = (state: RootState, userId: string) => state.user.followees.get(userId)?.followees;
export const getUserFollowersCnt = (state: RootState, userId: string) => state.user.followers.get(userId)?.totalCnt;
export const getUserFolloweesCnt = (state: RootState, userId: string) => state.user.followees.get(userId)?.totalCnt;
/** The number of unread entries in the active user's follow timeline. */
export const getUserFollowInfoCount = (state: RootState) => state.user.followDetailInfo.unreadFollowCount;

/** The follow status between the active user and a user or group. */
export const getUserFollowStatus = (state: RootState, targetId?: string): FollowStatus | undefined =>
  targetId ? state.user.activeUserFollowStatus.get(targetId) : undefined;

const byLetter = (first: string, second: string) => {
  if ((first === '#') !== (second === '#')) return first === '#' ? 1 : -1;
  return first < second ? -1 : 1;
};

/** The users whom a user follows, by the first letter of their names. Names without a letter come last, under "#". */
export const getUserFollowList = memoized((state, userId?: string): {[letter: string]: UserInfoFields[]} => {
  const lists = (userId && state.user.followeeList.get(userId)) || {};
  return Object.fromEntries(
    Object.keys(lists)
      .sort(byLetter)
      .map(letter => [letter, lists[letter].map(id => plain<UserInfoFields>(userInfoById(state, id)))]),
  );
});

function starUser(state: RootState, starId?: string): StarUser | undefined {
  const star = starId ? state.user.starDatas.starInfoById?.get(starId) : undefined;
  return (
    star && {
      starInfo: plain(star),
      starUserInfo: plain(userInfoById(state, star.starUserId)),
      starUserDetailInfo: plain(userDetailById(state, star.starUserId)),
    }
  );
}

/** The star user of the current term. */
export const getStarInfo = memoized(
  (state): Partial<StarUser> => starUser(state, state.user.starDatas.starSuperId) ?? {},
);

export const getStarList = memoized((state): (StarUser & {followStatus?: FollowStatus})[] =>
  (state.user.starDatas.starIds ?? [])
    .flatMap(id => starUser(state, id) ?? [])
    .map(star => ({...star, followStatus: getUserFollowStatus(state, star.starInfo.starUserId)}))
    .sort((first, second) => timeOf(second.starInfo.createdAt) - timeOf(first.starInfo.createdAt)),
);

export const getStarListTotalCnt = (state: RootState) => state.user.starDatas.totalCnt;
