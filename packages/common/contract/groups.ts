import type {Paging} from './feedShapes';
import type {GroupSubType, RawGroup, RawGroupMember, RawNotice} from './groupShapes';
import type {EmptyResponse, RawUser, RawUserDetail} from './shapes';

type Follower = {
  id: string;
  detailId?: string;
  type?: string;
};

type FollowedGroup = {
  groupId: string;
  /** The user id of the group's own account (`abstUser`). */
  id: string;
  groupType: GroupSubType;
  type?: 'abstract';
};

type OfType = {
  userId: string;
  groupType: GroupSubType;
  detailId?: string;
};

/** Reading and following groups. */
export interface GroupFunctions {
  /** Error 2: the group was deleted. */
  wexaGetGroupInfo_2: {
    params: {groupId: string; currentUser?: string; adminOnly?: boolean};
    answer: RawGroup & {
      members: (Omit<RawGroupMember, 'user'> & {user: RawUser; userDetail: RawUserDetail})[];
      notices: RawNotice[];
      // The caller's roles.
      isOwner: boolean;
      isAdmin: boolean;
      isEditor: boolean;
      isMember: boolean;
    };
  };
  wexaFetchGroupsByIdList: {params: {groupIds: string[]; includeNewProps0924?: boolean}; answer: RawGroup[]};
  /**
   * Depending on `groupType`: the columns that the user owns or edits, his classes, the plates that he moderates, or
   * the activities that he created.
   */
  wexaFetchUserGroupsByType: {params: OfType; answer: RawGroup[]};
  wexaFetchFollowedGroupsByType: {params: Paging & OfType & {queryFromRedis?: boolean}; answer: RawGroup[]};
  wexaFetchFollowedGroupIdsByType: {params: OfType & {count?: number}; answer: string[]};
  wexaFollowGroup: {params: {followerInfo: Follower; followeeInfo: FollowedGroup}; answer: {point?: number}};
  /** `isAdmin` is true if the user has a role in the group and therefore stays in it. */
  wexaUnfollowGroup: {params: {followerInfo: Follower; followeeInfo: FollowedGroup}; answer: {isAdmin?: boolean}};
  wexaFollowGroupByGroupId: {params: {groupId: string; followerList: Follower[]}; answer: EmptyResponse};
  wexaUnfollowGroupByGroupId: {params: {groupId: string; followerList: Follower[]}; answer: EmptyResponse};
  wexaFetchGroupWhichCanManage: {
    params: {userId: string; type?: 'onlyTotalNumber'};
    /** With `type`, `data` is the total number of open requests; otherwise a list of groups. */
    answer: {data: number | (RawGroup & {verifingCount: number})[]; isShowButton: boolean};
  };
}
