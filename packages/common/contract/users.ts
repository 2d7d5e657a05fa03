import type {EditorRole, EmptyResponse, Permission, UserWithDetail} from './shapes';

/** A user's profile and permissions. */
export interface UserFunctions {
  wexaFetchUserInfoWithDetails: {params: {userId: string; includeVip?: boolean}; answer: UserWithDetail};
  wexaGetUserPermissions: {
    params: {userId: string};
    answer: {permissions: {[name in Permission]?: boolean}; editorRole: EditorRole};
  };
  /** Called after each login and start, to count the users of the day. */
  wexaInsertActiveUser: {params: {userId: string}; answer: EmptyResponse};
}
