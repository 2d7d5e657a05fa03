import {action, batchActions, type PlainAction, type Thunk} from '@/packages/common/actions';
import {inTime} from '@/packages/common/asyncAction';
import {runCloudFunc} from '@/packages/common/cloud/run';
import {take, texts} from '@/packages/common/kinds';
import {parsePlainPair} from '../api/pairs';
import {fetchUserPermissions} from '../api/profile';
import {onUserPermissions} from './permissions';

export interface PreloadLoader<A = any> {
  needsUser?: boolean;
  load(userId: string): Promise<A>;
  /** What stores the answer. */
  actions(answer: A, userId: string): PlainAction[];
}

const loaders = new Map<string, PreloadLoader>();

/** Other packages and the app add the loaders of their own slices. */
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
    const {userInfo, userDetail} = parsePlainPair(user, user.detail);
    return [action('UPDATE_USER_BASIC_INFO', {userInfo}), action('UPDATE_USER_DETAIL_INFO', {userDetail})];
  },
});

registerPreload('fetchUserFolloweeIds', {
  needsUser: true,
  load: userId => runCloudFunc('wexaFetchUserFolloweeIds', {userId}),
  actions: ids => [action('FETCH_ACTIVE_USER_FOLLOWEE_IDS', {followeeIds: take(texts, ids)})],
});

/** Fetches what the first screens need, side by side, and stores it in one step. Nobody waits for it. */
export const preloadData = ({userId = '', preloadFuncs}: {userId?: string; preloadFuncs: string[]}): Thunk<void> =>
  inTime(dispatch => {
    const started = preloadFuncs.flatMap(name => {
      const loader = loaders.get(name);
      if (!loader || (loader.needsUser && !userId)) return [];
      // what fails, or can't be read, stores nothing; the screens ask for themselves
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
