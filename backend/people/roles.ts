import type {EditorRole, Permission} from '@/packages/common/contract/shapes';
import type {Context} from '../context';
import type {Database, Row} from '../database';
import {fail} from '../errors';

/** The permissions that each role adds to those of the roles before it. */
const ADDED_PERMISSIONS: Record<EditorRole, Permission[]> = {
  Level0: [],
  Level1: ['REVIEW_ARTICLE'],
  Level2: ['POST_ARTICLE_INTO_GROUP'],
  Level3: ['EDIT_ARTICLE', 'CHANGE_ARTICLE_TYPE', 'POST_ACTIVITY_ARTICLE'],
  Level4: [
    'HANDLE_USER_REPORT',
    'DELETE_ARTICLE',
    'DELETE_REVIEW',
    'DELETE_COMMENT',
    'DELETE_STATUS',
    'VIEW_ARTICLE_VERSION',
    'RECOVER_ARTICLE_VERSION',
    'POST_SITE_NOTIFY_ARTICLE',
  ],
  Level5: [
    'MANAGE_USER',
    'MANAGE_USER_AUTH',
    'MANAGE_INTEGRAL',
    'SET_SUPERSTAR',
    'CREATE_CLASS_SITE',
    'POST_ACTIVITY_INTO_ALL_PAGE',
  ],
  SuperAdmin: ['DESTROY_ARTICLE'],
};

const ROLES = Object.keys(ADDED_PERMISSIONS) as EditorRole[];
const PERMISSIONS = ROLES.flatMap(role => ADDED_PERMISSIONS[role]);

/** The roles that a user with this role may grant. */
export const rolesBelow = (role: EditorRole) => ROLES.slice(0, ROLES.indexOf(role));

export function isAllowed(db: Database, user: Row<'_User'> | undefined, permission: Permission): boolean {
  if (!user) return false;
  const permissions = ROLES.slice(0, ROLES.indexOf(user.editorRole) + 1).flatMap(role => ADDED_PERMISSIONS[role]);
  return permissions.includes(permission) || (permission === 'REVIEW_ARTICLE' && isCertifiedTeacher(db, user));
}

export function requirePermission({db, requireMe}: Context, permission: Permission): Row<'_User'> {
  const me = requireMe();
  return isAllowed(db, me, permission) ? me : fail(403);
}

export const isCertifiedTeacher = (db: Database, user: Row<'_User'>) =>
  user.type === 'teacher' && db.get('UserDetail', user.detail)?.teacherIdentifiedStatus === 'review_passed';

export const permissionsOf = (db: Database, user: Row<'_User'>) =>
  Object.fromEntries(PERMISSIONS.map(name => [name, isAllowed(db, user, name)])) as Record<Permission, boolean>;
