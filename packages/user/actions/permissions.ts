import {type ActionPayloads, action} from '@/packages/common/actions';

type Perms = ActionPayloads['ON_PERMISSION_LOADED']['perms'];

/** Returns the action that stores a user's permissions. */
export const permissionLoaded = (payload: ActionPayloads['ON_PERMISSION_LOADED']) =>
  action('ON_PERMISSION_LOADED', payload);

export const onUserPermissions = (perms: Perms, {userId}: {userId: string}) => permissionLoaded({userId, perms});
