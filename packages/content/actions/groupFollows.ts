import {action, type PlainAction} from '@/packages/common/actions';
import {type ActionContext, asyncAction} from '@/packages/common/asyncAction';
import {withCacheClear} from '@/packages/common/callbacks';
import type {GroupSubType} from '@/packages/common/contract/groupShapes';
import type {RootState} from '@/packages/common/state';
import {getUpdateActiveUserIntegralAction} from '@/packages/user/actions/users';
import {activeUserId, userInfoById} from '@/packages/user/selectors/session';
import * as api from '../api/groupFollows';
import {getGroupById} from '../model/group/selectors/groups';
import {getGroupMemberById} from '../model/group/selectors/memberById';

interface OneFollower {
  groupId: string;
  /** The default is the active user. */
  userId?: string;
  /** Only used for a group that isn't stored. The default is "interest", a column. */
  groupType?: GroupSubType;
}

interface Followers {
  groupId: string;
  groupType?: GroupSubType;
  userIds?: string[];
}

type FollowType = 'follow' | 'unfollow';

const listChange = {follow: 'ADD_INTO_GROUP_ID_LIST', unfollow: 'DELETE_FROM_GROUP_ID_LIST'} as const;

/** Adds the group to the list of groups that a user follows, or removes it. */
const changeFollowedGroups = (type: FollowType, groupId: string, userId: string, groupType?: string) =>
  action(listChange[type], {
    groupIds: [groupId],
    listPropName: 'userGroupRelation',
    middlePath: ['user', userId, 'followed', groupType],
  });

/**
 * Changes the active user's follow status, unless `userIds` contains only other users: a manager may also add or remove
 * followers.
 */
const ownStatus = (state: RootState, type: FollowType, groupId: string, userIds?: string[]): PlainAction[] =>
  !userIds || userIds.includes(activeUserId(state)!)
    ? [action('UPDATE_ACTIVE_USER_FOLLOWSTATUS', {type, followeeIds: [groupId]})]
    : [];

function partiesOf(state: RootState, params: OneFollower) {
  const userId = params.userId ?? activeUserId(state)!;
  const {type, detailId} = userInfoById(state, userId);
  const {id: groupId, abstUser, subType} = getGroupById(state, params.groupId);
  const groupType = subType as GroupSubType;
  return {userId, groupId, groupType, type, detailId, followee: {groupId: groupId!, id: abstUser!, groupType}};
}

export const followGroup = asyncAction(
  'followGroup',
  {reportsBy: 'valueOrOnFailed', singleFlight: true},
  async ({dispatch, state, params}: ActionContext<OneFollower>): Promise<{point: number} | undefined> => {
    const {userId, groupId, groupType, type, detailId, followee} = partiesOf(state, params);
    if (!groupId) return dispatch(followGroupByGroupId({...params, userIds: [userId]}));
    const answer = await api.followGroup({
      followerInfo: {id: userId, type, detailId},
      followeeInfo: {type: 'abstract', ...followee},
      platform: params.platform,
    });
    const isReader = groupType === 'interest' && !getGroupMemberById(state, groupId, userId).isAdmin;
    dispatch(
      withCacheClear(
        changeFollowedGroups('follow', groupId, userId, groupType),
        action('UPDATE_GROUP_COUNT_PROPS', {groupId, cntProps: {followerCount: 1}}),
        ...ownStatus(state, 'follow', groupId, [userId]),
        ...(isReader ? [action('ADD_GROUP_SPECIAL_MEMBERS', {groupId, userIds: [userId]})] : []),
        ...getUpdateActiveUserIntegralAction(state, userId === activeUserId(state) ? answer.point : 0),
      ),
    );
    return answer;
  },
);

/** Resolves with `isAdmin: true` if the user is an admin of the group: he then remains a member. */
export const unfollowGroup = asyncAction(
  'unfollowGroup',
  {reportsBy: 'valueOrOnFailed', singleFlight: true},
  async ({dispatch, state, params}: ActionContext<OneFollower>): Promise<{isAdmin?: boolean} | undefined> => {
    const {userId, groupId, groupType, detailId, followee} = partiesOf(state, params);
    if (!groupId) return dispatch(unfollowGroupByGroupId({...params, userIds: [userId]}));
    const {isAdmin} = await api.unfollowGroup({
      followerInfo: {id: userId, detailId},
      followeeInfo: followee,
      platform: params.platform,
    });
    const wasReader = groupType === 'interest' && !isAdmin;
    dispatch(
      withCacheClear(
        changeFollowedGroups('unfollow', groupId, userId, groupType),
        action('UPDATE_GROUP_COUNT_PROPS', {groupId, cntProps: {followerCount: -1}}),
        ...ownStatus(state, 'unfollow', groupId, [userId]),
        ...(wasReader ? [action('REMOVE_GROUP_SPECIAL_MEMBERS', {groupId, userIds: [userId]})] : []),
      ),
    );
    return {isAdmin};
  },
);

/** Converts user ids to the followers that a request needs. Users who aren't stored are left out. */
export const getFollowerList = ({userIds = []}: {userIds?: string[]}, getState: () => RootState) =>
  userIds
    .map(userId => userInfoById(getState(), userId))
    .flatMap(({id, type, detailId}) => (id ? {id, type, detailId} : []));

/** Makes an action with which one or several users follow or unfollow a group that isn't stored. */
const changeByGroupId = (name: string, type: FollowType, call: typeof api.followGroupByGroupId) =>
  asyncAction(
    name,
    {reportsBy: 'valueOrOnFailed'},
    async ({dispatch, getState, state, params}: ActionContext<Followers>): Promise<undefined> => {
      const {groupId, groupType = 'interest', userIds, platform} = params;
      const followerList = getFollowerList(params, getState);
      await call({groupId, followerList, platform});
      dispatch(
        withCacheClear(
          ...followerList.map(({id}) => changeFollowedGroups(type, groupId, id, groupType)),
          action(listChange[type], {
            groupIds: userIds ?? [],
            listPropName: 'userGroupRelation',
            middlePath: ['group', groupId, 'followers'],
          }),
          ...ownStatus(state, type, groupId, userIds),
        ),
      );
    },
  );

/** For groups that aren't stored. With `userIds`, other users follow or unfollow the group. */
export const followGroupByGroupId = changeByGroupId('followGroupByGroupId', 'follow', api.followGroupByGroupId);
export const unfollowGroupByGroupId = changeByGroupId('unfollowGroupByGroupId', 'unfollow', api.unfollowGroupByGroupId);
