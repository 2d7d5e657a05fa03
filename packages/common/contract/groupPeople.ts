import type {Paging} from './feedShapes';
import type {GroupSubType, RawGroup, RawGroupMember} from './groupShapes';
import type {EmptyResponse, UserWithDetail} from './shapes';

/** What a group's managers can change. */
export interface GroupSettings {
  name?: string;
  desc?: string;
  coverImage?: string;
  tags?: string[];
  /** For columns: the id of their plate, or "-1" for none. */
  relativePlate?: string;
  status?: string;
  preferAuditTime?: string;
  // For classes. `campus` is the school's name.
  campus?: string;
  schoolCode?: string;
  grade?: string;
  classNo?: string;
}

/** Only columns and classes are created this way. */
export interface NewGroup extends GroupSettings {
  subType: 'interest' | 'classSite';
  name: string;
  type?: 'public';
  // Ignored: the backend counts by itself.
  memberCnt?: number;
  /** Sent for a column. */
  articCnt?: number;
  /** Sent for a class, with this misspelling. */
  articeCnt?: number;
}

/** A user who joins a group or gets a role in it; `detail` is the id of his `RawUserDetail`. */
export interface NewMember {
  id: string;
  nickname?: string;
  detail?: string;
}

/** Data about the group and the caller that clients send, but that the backend ignores in favour of its own. */
interface UnusedGroupData {
  abstUser?: string;
  adminRole?: string;
  memberRole?: string;
  subType?: GroupSubType;
  creatorId?: string;
  userId?: string;
}

/** Creating, changing and deleting groups, and their members. */
export interface GroupPeopleFunctions {
  /** Error 202: there is already a column of this name, or a class of this name in the school. */
  wexaCreateGroup_2: {
    params: {groupInfo: NewGroup; creatorId?: string; creatorName?: string; detailId?: string};
    answer: RawGroup;
  };
  wexaUpdateGroupInfos: {params: {groupId: string; groupInfo: GroupSettings & {id?: string}}; answer: RawGroup};
  wexaDeleteGroup_2: {
    params: Omit<UnusedGroupData, 'memberRole'> & {groupId: string; membRole?: string};
    answer: EmptyResponse;
  };
  wexaFetchUserAndGroupMixedInfo: {params: {groupId: string; userId: string}; answer: EmptyResponse};
  wexaFetchGroupSpecialNumber: {
    params: {groupId: string};
    /** `id` is the group's. */
    answer: {data: {id: string; pubCnt: number; socialCnt: number}};
  };
  wexaTopGroup: {params: {groupIds: string[]}; answer: EmptyResponse};
  wexaUnTopGroup: {params: {groupIds: string[]}; answer: EmptyResponse};

  /** Without `count`, returns up to `MAX_MEMBERS_PER_PAGE` members. */
  wexaGetGroupMembers: {
    params: {
      groupId: string;
      page?: number;
      count?: number;
      adminOnly?: boolean;
      editorOnly?: boolean;
      sortBy?: string;
      sortOrder?: string;
    };
    answer: {
      membList: {membInfo: RawGroupMember; userInfo: UserWithDetail}[];
      totalCnt: number;
      maleCnt: number;
      femaleCnt: number;
    };
  };
  wexaSearchGroupUsers: {params: {groupId: string; searchKey: string}; answer: {data: RawGroupMember[]}};
  /** Members and followers of a column or plate. */
  wexaFetchGroupSpecialMember: {
    params: Paging & {groupId: string; groupType?: GroupSubType};
    answer: {
      datas: (UserWithDetail & {groupMember?: RawGroupMember})[];
      contributeCnts: {[userId: string]: number};
      totalCnt: number;
    };
  };
  /** Returns the school's users, those with the most points this month first. `rankValue` contains these points. */
  wexaFetchSchoolfellow: {
    params: Paging & {groupId: string; groupType?: GroupSubType};
    answer: {datas: {userId: string; user: UserWithDetail}[]; rankValue: {[userId: string]: number}; totalCnt: number};
  };
  /** The authors in the group, those with the most articles first. */
  wexaFetchGroupPublishUserList: {
    params: Paging & {groupId: string; period?: string};
    answer: {userIdAndCounts: {id: string; count: number}[]; users: UserWithDetail[]; totalCnt: number};
  };
  wexaAddGroupMembers_2: {
    params: UnusedGroupData & {
      groupId: string;
      newMembers: NewMember[];
      addAsAdmin?: boolean;
      memberRoleId?: string;
      adminRoleId?: string;
    };
    answer: {members: RawGroupMember[]; group: RawGroup};
  };
  wexaRemoveGroupMembers_2: {
    params: UnusedGroupData & {
      groupId: string;
      removedMembs: {userId: string; detail?: string; memberId?: string; isAdmin?: boolean}[];
      deleteType?: 'DELETEBYSELF' | 'DELETEBYADMIN';
      currentUser?: string;
    };
    answer: EmptyResponse;
  };
  wexaAddGroupAdmin: {
    params: {groupId: string; newAdmin: NewMember; adminRole?: string};
    answer: {group: RawGroup; members: RawGroupMember[]};
  };
  wexaAddGroupAdmins: {
    params: {
      groupId: string;
      userIds: string[];
      /** Null for a user whose membership the client doesn't know. */
      memberIds?: (string | null)[];
      detailIds?: string[];
      adminRole?: string;
    };
    answer: EmptyResponse;
  };
  wexaDeleteGroupAdmins: {
    params: {groupId: string; userIds: string[]; memberIds?: (string | null)[]; adminRole?: string};
    answer: EmptyResponse;
  };
  wexaAddGroupEditor: {params: {groupId: string; newEditor: NewMember}; answer: EmptyResponse};
  wexaDeleteGroupEditor: {params: {groupId: string; userId: string}; answer: EmptyResponse};

  /** With `groupType` only the codes of classes are valid. */
  wexaVerifyInviteCode: {params: {inviteCode: string; groupType?: 'classSite'}; answer: {isValid: boolean}};
  /** `group` is missing if no class has this code. `members` contains only users who weren't members before. */
  wexaJoinGroupViaInviteCode: {
    params: {
      inviteCode: string;
      userId?: string;
      userInfo?: NewMember;
      /** Also writes the class's number to the user's profile, and its school and grade if the profile has none. */
      resetClassNo?: boolean;
      codeUseScene?: 'register' | 'limitTime';
    };
    answer: {inviteCodeStatus: number; group?: RawGroup; members?: RawGroupMember[]};
  };
}
