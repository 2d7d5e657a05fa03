import type {Backend} from '@/backend/backend';
import {idOf} from '@/backend/ids';
import {openSession} from '@/backend/people/sessions';
import {loginWithSessionToken} from '@/packages/user/actions/session';
import {startUsers, type TestStore} from '@/packages/user/actions/testing';
import {fetchUserInfo} from '@/packages/user/actions/users';
import {partedFromName} from '../model/feed/textNames';
import {contentReducers} from '../model/reducers';

/** What the backend holds as a text, without the name that it travelled with. */
export const contentOf = (backend: Backend, articleId?: string) =>
  partedFromName(backend.db.get('Article', articleId)?.content).content;

export const allContents = (backend: Backend) =>
  backend.db.find('Article').map(({objectId}) => contentOf(backend, objectId));

/** A real store with the content slices and a backend of its own; somebody of the school is logged in. */
export async function startContent(nickname: string): Promise<{backend: Backend; store: TestStore}> {
  // failures are expected here, and each is logged
  jest.spyOn(console, 'warn').mockImplementation();
  const {backend, store} = await startUsers(contentReducers);
  const userId = idOf(nickname);
  await store.dispatch(loginWithSessionToken({token: openSession(backend.db, userId)}));
  await store.dispatch(fetchUserInfo({userId}));
  return {backend, store};
}
