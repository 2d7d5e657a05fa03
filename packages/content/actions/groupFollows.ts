import {action, type PlainAction} from '@/packages/common/actions';
import {asyncAction, type Work} from '@/packages/common/asyncAction';
import {changed} from '@/packages/common/callbacks';
import type {GroupSubType} from '@/packages/common/contract/groupShapes';
import type {RootState} from '@/packages/common/state';
import {getUpdateActiveUserIntegralAction} from '@/packages/user/actions/users';
import {activeUserId, userInfoById} from '@/packages/user/selectors/session';
import * as api from '../api/groupFollows';
import {getGroupById} from '../model/group/selectors/groups';
import {getGroupMemberById} from '../model/group/selectors/memberById';

interface OneFollower {
  groupId: string;
  /** The active user when absent. */
  userId?: string;
  /** Of a group that isn't stored; without one that counts as a column. */
  groupType?: GroupSubType;
}

interface Followers {
  groupId: string;
  groupType?: GroupSubType;
  userIds?: string[];
}

type FollowType = 'follow' | 'unfollow';

const listChange = {follow: 'ADD_INTO_GROUP_ID_LIST', unfollow: 'DELETE_FROM_GROUP_ID_LIST'} as const;

/** Enters the group among those that a user follows, or takes it out. */
const followedGroup = (type: FollowType, groupId: string, userId: string, groupType?: string) =>
  action(listChange[type], {
    groupIds: [groupId],
    listPropName: 'userGroupRelation',
    middlePath: ['user', userId, 'followed', groupType],
  });

/** Who follows may be somebody else: a manager removes followers too. */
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
  {tells: 'valueOrOnFailed', once: true},
  async ({dispatch, state, params}: Work<OneFollower>): Promise<{point: number} | undefined> => {
    const {userId, groupId, groupType, type, detailId, followee} = partiesOf(state, params);
    if (!groupId) return dispatch(followGroupByGroupId({...params, userIds: [userId]}));
    const answer = await api.followGroup({
      followerInfo: {id: userId, type, detailId},
      followeeInfo: {type: 'abstract', ...followee},
      platform: params.platform,
    });
    const isReader = groupType === 'interest' && !getGroupMemberById(state, groupId, userId).isAdmin;
    dispatch(
      changed(
        followedGroup('follow', groupId, userId, groupType),
        action('UPDATE_GROUP_COUNT_PROPS', {groupId, cntProps: {followerCount: 1}}),
        ...ownStatus(state, 'follow', groupId, [userId]),
        ...(isReader ? [action('ADD_GROUP_SPECIAL_MEMBERS', {groupId, userIds: [userId]})] : []),
        ...getUpdateActiveUserIntegralAction(state, userId === activeUserId(state) ? answer.point : 0),
      ),
    );
    return answer;
  },
);

/** `isAdmin`: who followed has a part in the group and stays in it. */
export const unfollowGroup = asyncAction(
  'unfollowGroup',
  {tells: 'valueOrOnFailed', once: true},
  async ({dispatch, state, params}: Work<OneFollower>): Promise<{isAdmin?: boolean} | undefined> => {
    const {userId, groupId, groupType, detailId, followee} = partiesOf(state, params);
    if (!groupId) return dispatch(unfollowGroupByGroupId({...params, userIds: [userId]}));
    const {isAdmin} = await api.unfollowGroup({
      followerInfo: {id: userId, detailId},
      followeeInfo: followee,
      platform: params.platform,
    });
    const wasReader = groupType === 'interest' && !isAdmin;
    dispatch(
      changed(
        followedGroup('unfollow', groupId, userId, groupType),
        action('UPDATE_GROUP_COUNT_PROPS', {groupId, cntProps: {followerCount: -1}}),
        ...ownStatus(state, 'unfollow', groupId, [userId]),
        ...(wasReader ? [action('REMOVE_GROUP_SPECIAL_MEMBERS', {groupId, userIds: [userId]})] : []),
      ),
    );
    return {isAdmin};
  },
);

/** Those of the users who are stored, as the backend wants them. */
export const getFollowerList = ({userIds = []}: {userIds?: string[]}, getState: () => RootState) =>
  userIds
    .map(userId => userInfoById(getState(), userId))
    .flatMap(({id, type, detailId}) => (id ? {id, type, detailId} : []));

/** Follows a group of which only the id is known, also for several users at once. */
const changeByGroupId = (name: string, type: FollowType, call: typeof api.followGroupByGroupId) =>
  asyncAction(
    name,
    {tells: 'valueOrOnFailed'},
    async ({dispatch, getState, state, params}: Work<Followers>): Promise<undefined> => {
      const {groupId, groupType = 'interest', userIds, platform} = params;
      const followerList = getFollowerList(params, getState);
      await call({groupId, followerList, platform});
      dispatch(
        changed(
          ...followerList.map(({id}) => followedGroup(type, groupId, id, groupType)),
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

export const followGroupByGroupId = changeByGroupId('followGroupByGroupId', 'follow', api.followGroupByGroupId);
export const unfollowGroupByGroupId = changeByGroupId('unfollowGroupByGroupId', 'unfollow', api.unfollowGroupByGroupId);
