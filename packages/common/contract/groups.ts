import type {Paging} from './feedShapes';
import type {GroupSubType, RawGroup, RawGroupMember, RawNotice} from './groupShapes';
import type {RawUser, RawUserDetail, Unread} from './shapes';

type Follower = {
  id: string;
  detailId?: string;
  type?: string;
};

type FollowedGroup = {
  groupId: string;
  /** The group's own account. */
  id: string;
  groupType: GroupSubType;
  type?: 'abstract';
};

type OfType = {
  userId: string;
  groupType: GroupSubType;
  detailId?: string;
};

/** Groups as they are read and followed. */
export interface GroupFunctions {
  /** Error 2: the group is gone. */
  wexaGetGroupInfo_2: {
    params: {groupId: string; currentUser?: string; adminOnly?: boolean};
    answer: RawGroup & {
      members: (Omit<RawGroupMember, 'user'> & {user: RawUser; userDetail: RawUserDetail})[];
      notices: RawNotice[];
      // The caller's.
      isOwner: boolean;
      isAdmin: boolean;
      isEditor: boolean;
      isMember: boolean;
    };
  };
  wexaFetchGroupsByIdList: {params: {groupIds: string[]; includeNewProps0924?: boolean}; answer: RawGroup[]};
  /** Owned or edited columns, joined classes, moderated plates, created activities. */
  wexaFetchUserGroupsByType: {params: OfType; answer: RawGroup[]};
  wexaFetchFollowedGroupsByType: {params: Paging & OfType & {queryFromRedis?: boolean}; answer: RawGroup[]};
  wexaFetchFollowedGroupIdsByType: {params: OfType & {count?: number}; answer: string[]};
  wexaFollowGroup: {params: {followerInfo: Follower; followeeInfo: FollowedGroup}; answer: {point?: number}};
  /** `isAdmin`: that person has a part in the group and stays. */
  wexaUnfollowGroup: {params: {followerInfo: Follower; followeeInfo: FollowedGroup}; answer: {isAdmin?: boolean}};
  wexaFollowGroupByGroupId: {params: {groupId: string; followerList: Follower[]}; answer: Unread};
  wexaUnfollowGroupByGroupId: {params: {groupId: string; followerList: Follower[]}; answer: Unread};
  wexaFetchGroupWhichCanManage: {
    params: {userId: string; type?: 'onlyTotalNumber'};
    /** With `type` the number of open requests alone. */
    answer: {data: number | (RawGroup & {verifingCount: number})[]; isShowButton: boolean};
  };
}
