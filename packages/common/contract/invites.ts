export interface InviteRecord {
  status: 'registed' | 'info_completed';
  beInvitedUser: {nickname: string; gender: number; detail: {userId: string; avatar?: string}};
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
