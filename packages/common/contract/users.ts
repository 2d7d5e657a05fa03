import type {EditorRole, Permission, Unread, UserWithDetail} from './shapes';

/** Who a user is and what he may do. */
export interface UserFunctions {
  wexaFetchUserInfoWithDetails: {params: {userId: string; includeVip?: boolean}; answer: UserWithDetail};
  wexaGetUserPermissions: {
    params: {userId: string};
    answer: {permissions: {[name in Permission]?: boolean}; editorRole: EditorRole};
  };
  /** After each login and start: counts the day's users. */
  wexaInsertActiveUser: {params: {userId: string}; answer: Unread};
}
