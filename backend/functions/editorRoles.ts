import {requireSelf} from '../context';
import {fail} from '../errors';
import {isAllowed, requirePermission, rolesBelow} from '../people/roles';
import type {Handlers} from './handlers';

export const editorRoleFunctions = {
  wexaGetAuthorizedRoleList({userId}, context) {
    const me = requireSelf(context, userId);
    return isAllowed(context.db, me, 'MANAGE_USER_AUTH') ? rolesBelow(me.editorRole) : [];
  },

  /** Changes the roles of all these users, or of none. */
  wexaGrantEditorRoleToUsers({userIds, roleName}, context) {
    const {db} = context;
    const me = requirePermission(context, 'MANAGE_USER_AUTH');
    const below = rolesBelow(me.editorRole);
    const users = userIds.map(id => db.getOrThrow('_User', id));
    if (!below.includes(roleName) || users.some(({editorRole}) => !below.includes(editorRole))) fail(403);
    for (const {objectId} of users) db.update('_User', objectId, {editorRole: roleName});
    return {};
  },
} satisfies Handlers;
