import type {Handlers} from '@/packages/common/actions';
import {isPlainObject} from '@/packages/common/reuseEqual';
import type {FollowChange} from '@/packages/common/sharedActions';
import {type FollowStatus, followStatusEnum, statusAfterFollowing} from '../followStatus';
import type {UserState} from '../records/UserState';
import {arrayOrEmpty, changeEntry, idsOf, numberOr, withIds, withoutIds, withPage} from './changes';

const {FOLLOWED, BEFOLLOWED, FOLLOWEDEACH, NOFOLLOWRELATION} = followStatusEnum;

const afterUnfollowing: Partial<Record<FollowStatus, FollowStatus>> = {
  [FOLLOWED]: NOFOLLOWRELATION,
  [FOLLOWEDEACH]: BEFOLLOWED,
};

function statusAfter(type: FollowChange['type'], old: FollowStatus | undefined): FollowStatus | undefined {
  if (type === 'follow') return statusAfterFollowing(old);
  return old && (afterUnfollowing[old] ?? old);
}

type FolloweesByLetter = {readonly [letter: string]: string[]};

function followeesAfter({type, followee}: FollowChange, lists: FolloweesByLetter = {}): FolloweesByLetter {
  const id = followee?.user?.id;
  if (!id) return lists;
  if (type === 'follow') {
    const letter = followee.firstLabel || '#';
    return {...lists, [letter]: [...(lists[letter] ?? []), id]};
  }
  const letter = Object.keys(lists).findLast(name => lists[name].includes(id));
  return letter === undefined ? lists : {...lists, [letter]: withoutIds(lists[letter], [id])};
}

export const followHandlers: Handlers<UserState> = {
  ADD_USER_FOLLOWERS: (state, {userId, followerIds}) =>
    changeEntry(state, 'followers', userId, old => ({...old, followers: withIds(old?.followers, followerIds)})),
  ADD_USER_FOLLOWEES: (state, {userId, followeeIds}) =>
    changeEntry(state, 'followees', userId, old => ({...old, followees: withIds(old?.followees, followeeIds)})),
  REMOVE_USER_FOLLOWERS: (state, {userId, followerIds}) =>
    changeEntry(state, 'followers', userId, old => ({...old, followers: withoutIds(old?.followers, followerIds)})),
  REMOVE_USER_FOLLOWEES: (state, {userId, followeeIds}) =>
    changeEntry(state, 'followees', userId, old => ({...old, followees: withoutIds(old?.followees, followeeIds)})),

  UPDATE_USER_FOLLOWERS: (state, {userId, followerIds, totalCnt, ...paging}) =>
    changeEntry(state, 'followers', userId, old => ({
      totalCnt: numberOr(totalCnt, old?.totalCnt),
      followers: withPage(old?.followers, followerIds, paging),
    })),
  UPDATE_USER_FOLLOWEES: (state, {userId, followeeIds, totalCnt, ...paging}) =>
    changeEntry(state, 'followees', userId, old => ({
      totalCnt: numberOr(totalCnt, old?.totalCnt),
      followees: withPage(old?.followees, followeeIds, paging),
    })),

  FETCH_ACTIVE_USER_FOLLOWSTATUS: (state, {data}) =>
    arrayOrEmpty(data).reduce(
      (result, entry) => changeEntry(result, 'activeUserFollowStatus', entry?.userId, old => entry.status ?? old),
      state,
    ),

  UPDATE_ACTIVE_USER_FOLLOWSTATUS: (state, change) => {
    const related = idsOf(change.followeeIds).reduce(
      (result, id) => changeEntry(result, 'activeUserFollowStatus', id, old => statusAfter(change.type, old)),
      state,
    );
    if (!change.followee) return related;
    return changeEntry(related, 'followeeList', change.activeUser, old => followeesAfter(change, old));
  },

  FETCH_ACTIVE_USER_FOLLOW_LIST: (state, {userId, data}) =>
    changeEntry(state, 'followeeList', userId, old => {
      if (!isPlainObject(data)) return old;
      return {...old, ...Object.fromEntries(Object.entries(data).map(([letter, ids]) => [letter, idsOf(ids)]))};
    }),

  UPDATE_USER_FOLLOW_INFO_COUNT: (state, {type, count}) => {
    const unread = type === 'clear' ? 0 : type === 'update' ? numberOr(count, undefined) : undefined;
    const known = state.followDetailInfo.unreadFollowCount;
    return unread === undefined || unread === known
      ? state
      : state.set('followDetailInfo', {unreadFollowCount: unread});
  },
};
