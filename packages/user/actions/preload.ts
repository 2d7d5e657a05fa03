import {action, batchActions, type PlainAction, type Thunk} from '@/packages/common/actions';
import {whileSameUser} from '@/packages/common/asyncAction';
import {runCloudFunc} from '@/packages/common/cloud/run';
import {parse, texts} from '@/packages/common/schemas';
import {fetchUserPermissions} from '../api/profile';
import {parseUserFields} from '../api/userRecords';
import {onUserPermissions} from './permissions';

export interface PreloadLoader<A = any> {
  needsUser?: boolean;
  load(userId: string): Promise<A>;
  /** Returns the actions that store the response. */
  actions(answer: A, userId: string): PlainAction[];
}

const loaders = new Map<string, PreloadLoader>();

/** Registers a loader for `preloadData`. Other packages and the app register loaders for their own slices. */
export const registerPreload = <A>(name: string, loader: PreloadLoader<A>) => void loaders.set(name, loader);

declare module '@/packages/common/actions' {
  interface ActionPayloads {
    FETCH_ACTIVE_USER_FOLLOWEE_IDS: {followeeIds: string[]};
  }
}

registerPreload('fetchUserPermissions', {
  needsUser: true,
  load: userId => fetchUserPermissions({userId}),
  actions: (perms, userId) => [onUserPermissions(perms, {userId})],
});

registerPreload('fetchUserInfo', {
  needsUser: true,
  load: userId => runCloudFunc('wexaFetchUserInfoWithDetails', {userId, includeVip: true}),
  actions: user => {
    const {userInfo, userDetail} = parseUserFields(user, user.detail);
    return [action('UPDATE_USER_BASIC_INFO', {userInfo}), action('UPDATE_USER_DETAIL_INFO', {userDetail})];
  },
});

registerPreload('fetchUserFolloweeIds', {
  needsUser: true,
  load: userId => runCloudFunc('wexaFetchUserFolloweeIds', {userId}),
  actions: ids => [action('FETCH_ACTIVE_USER_FOLLOWEE_IDS', {followeeIds: parse(texts, ids)})],
});

/** Fetches the data for the first screens in parallel and stores it in one batch. Runs in the background. */
export const preloadData = ({userId = '', preloadFuncs}: {userId?: string; preloadFuncs: string[]}): Thunk<void> =>
  whileSameUser(dispatch => {
    const started = preloadFuncs.flatMap(name => {
      const loader = loaders.get(name);
      if (!loader || (loader.needsUser && !userId)) return [];
      // a failed or unreadable response stores nothing: the screens fetch the data themselves
      return loader
        .load(userId)
        .then(answer => (answer ? loader.actions(answer, userId) : []))
        .catch(() => []);
    });
    Promise.all(started).then(lists => {
      const actions = lists.flat();
      if (actions.length) dispatch(batchActions(actions));
    });
  });
