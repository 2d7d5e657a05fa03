import type {Paging} from './feedShapes';
import type {GroupSubType, RawGroup, RawGroupMember} from './groupShapes';
import type {Unread, UserWithDetail} from './shapes';

/** What those who run a group say about it. */
export interface GroupSettings {
  name?: string;
  desc?: string;
  coverImage?: string;
  tags?: string[];
  /** For columns: their plate, or "-1". */
  relativePlate?: string;
  status?: string;
  preferAuditTime?: string;
  // For classes; `campus` is the school's name.
  campus?: string;
  schoolCode?: string;
  grade?: string;
  classNo?: string;
}

/** The other kinds of groups aren't made by hand. */
export interface NewGroup extends GroupSettings {
  subType: 'interest' | 'classSite';
  name: string;
  type?: 'public';
  // The backend counts by itself.
  memberCnt?: number;
  /** Of a column. */
  articCnt?: number;
  /** The same, of a class. */
  articeCnt?: number;
}

/** Somebody who is brought into a group; `detail` is the id of his detail. */
export interface Newcomer {
  id: string;
  nickname?: string;
  detail?: string;
}

/** What clients know of the group; the backend goes by what it has itself. */
interface Known {
  abstUser?: string;
  adminRole?: string;
  memberRole?: string;
  subType?: GroupSubType;
  creatorId?: string;
  userId?: string;
}

/** Groups as they are made and changed, and their people. */
export interface GroupPeopleFunctions {
  /** Error 202: there is a column of this name, or such a class in the school. */
  wexaCreateGroup_2: {
    params: {groupInfo: NewGroup; creatorId?: string; creatorName?: string; detailId?: string};
    answer: RawGroup;
  };
  wexaUpdateGroupInfos: {params: {groupId: string; groupInfo: GroupSettings & {id?: string}}; answer: RawGroup};
  wexaDeleteGroup_2: {params: Omit<Known, 'memberRole'> & {groupId: string; membRole?: string}; answer: Unread};
  wexaFetchUserAndGroupMixedInfo: {params: {groupId: string; userId: string}; answer: Unread};
  wexaFetchGroupSpecialNumber: {
    params: {groupId: string};
    /** `id` is the group's. */
    answer: {data: {id: string; pubCnt: number; socialCnt: number}};
  };
  wexaTopGroup: {params: {groupIds: string[]}; answer: Unread};
  wexaUnTopGroup: {params: {groupIds: string[]}; answer: Unread};

  /** Everybody at once without `count`. */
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
  /** The people of a school by what they earned in this month. */
  wexaFetchSchoolfellow: {
    params: Paging & {groupId: string; groupType?: GroupSubType};
    answer: {datas: {userId: string; user: UserWithDetail}[]; rankValue: {[userId: string]: number}; totalCnt: number};
  };
  /** The most articles first. */
  wexaFetchGroupPublishUserList: {
    params: Paging & {groupId: string; period?: string};
    answer: {userIdAndCounts: {id: string; count: number}[]; users: UserWithDetail[]; totalCnt: number};
  };
  wexaAddGroupMembers_2: {
    params: Known & {
      groupId: string;
      newMembers: Newcomer[];
      addAsAdmin?: boolean;
      memberRoleId?: string;
      adminRoleId?: string;
    };
    answer: {members: RawGroupMember[]; group: RawGroup};
  };
  wexaRemoveGroupMembers_2: {
    params: Known & {
      groupId: string;
      removedMembs: {userId: string; detail?: string; memberId?: string; isAdmin?: boolean}[];
      deleteType?: 'DELETEBYSELF' | 'DELETEBYADMIN';
      currentUser?: string;
    };
    answer: Unread;
  };
  wexaAddGroupAdmin: {
    params: {groupId: string; newAdmin: Newcomer; adminRole?: string};
    answer: {group: RawGroup; members: RawGroupMember[]};
  };
  wexaAddGroupAdmins: {
    params: {
      groupId: string;
      userIds: string[];
      /** Null for somebody whose membership the client doesn't know. */
      memberIds?: (string | null)[];
      detailIds?: string[];
      adminRole?: string;
    };
    answer: Unread;
  };
  wexaDeleteGroupAdmins: {
    params: {groupId: string; userIds: string[]; memberIds?: (string | null)[]; adminRole?: string};
    answer: Unread;
  };
  wexaAddGroupEditor: {params: {groupId: string; newEditor: Newcomer}; answer: Unread};
  wexaDeleteGroupEditor: {params: {groupId: string; userId: string}; answer: Unread};

  /** With `groupType` only codes of classes count. */
  wexaVerifyInviteCode: {params: {inviteCode: string; groupType?: 'classSite'}; answer: {isValid: boolean}};
  /** Without `group` there is no such class; `members` are those who joined just now. */
  wexaJoinGroupViaInviteCode: {
    params: {
      inviteCode: string;
      userId?: string;
      userInfo?: Newcomer;
      /** Writes the class into the detail of who joins. */
      resetClassNo?: boolean;
      codeUseScene?: 'register' | 'limitTime';
    };
    answer: {inviteCodeStatus: number; group?: RawGroup; members?: RawGroupMember[]};
  };
}
