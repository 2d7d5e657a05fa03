import {requireSelf} from '../context';
import {permissionsOf} from '../people/roles';
import {dayOf, today} from '../times';
import {userWithDetail} from '../writing/userDetails';
import type {Handlers} from './handlers';

export const userFunctions = {
  wexaFetchUserInfoWithDetails: ({userId}, context) => userWithDetail(context, userId),

  wexaGetUserPermissions({userId}, {db}) {
    const user = db.getOrThrow('_User', userId);
    return {permissions: permissionsOf(db, user), editorRole: user.editorRole};
  },

  wexaInsertActiveUser({userId}, context) {
    const {db} = context;
    const {detail} = requireSelf(context, userId);
    const at = new Date().toISOString();
    const counted = db.find('StatData', {userId, event: 'activeUser'}).some(visit => dayOf(visit.at) === today());
    if (!counted) db.create('StatData', {event: 'activeUser', userId, at});
    db.update('UserDetail', detail, {loginInfo: {time: at}});
    return {};
  },
} satisfies Handlers;
