/** How many signs the code of a class has, and that of a person. */
export const INVITE_CODE_LENGTHS = {classSite: 4, user: 6} as const;

/**
 * What became of an invite code that somebody entered. Clients also know 10014, 10016 and 10017 for `accepted`, and 10023
 * for `memberBefore`.
 */
export const INVITE_RESULTS = {
  /** He isn't new any more. */
  tooLate: 10011,
  rewardedBefore: 10012,
  /** The reward waits for his profile. */
  enteredBefore: 10015,
  noSuchCode: 10018,
  ownCode: 10019,
  /** With his profile comes the reward. */
  accepted: 10020,
  rewarded: 10021,
  // Of a class.
  memberBefore: 10013,
  joined: 10022,
} as const;

export interface InviteRecord {
  status: 'registed' | 'info_completed';
  beInvitedUser: {nickname: string; gender?: number; detail: {userId: string; avatar?: string}};
}

export interface InviteFunctions {
  wexaViaUserInviteCode: {
    params: {userId: string; inviteCode: string; codeUseScene: 'register' | 'limitTime'; resetClassNo?: boolean};
    answer: {inviteCodeStatus: number};
  };
  wexaFetchUserInviteInfos: {params: {userId: string}; answer: {count: number; miles: number; point: number}};
  wexaFetchUserInviteRecords: {
    params: {userId: string; page?: number};
    answer: {totalCnt: number; datas: InviteRecord[]};
  };
}
