/** The lengths of a class's and a user's invite codes. */
export const INVITE_CODE_LENGTHS = {classSite: 4, user: 6} as const;

/**
 * The results of entering an invite code (`inviteCodeStatus`). The client also treats 10014, 10016 and 10017 as
 * `accepted`, and 10023 as `memberBefore`.
 */
export const INVITE_RESULTS = {
  /** The user registered too long ago. */
  tooLate: 10011,
  rewardedBefore: 10012,
  /** The user has entered a code before, and gets the reward when his profile is complete. */
  enteredBefore: 10015,
  noSuchCode: 10018,
  ownCode: 10019,
  /** The user gets the reward when his profile is complete. */
  accepted: 10020,
  rewarded: 10021,
  // Only for the code of a class.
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
