import type {Backend} from '@/backend/backend';
import {idFromName} from '@/backend/ids';
import {openSession} from '@/backend/people/sessions';
import {loginWithSessionToken} from '@/packages/user/actions/session';
import {startUserStore, type TestStore} from '@/packages/user/actions/startUserStore.fixture';
import {fetchUserInfo} from '@/packages/user/actions/users';
import {separateName} from '../model/feed/textNames';
import {contentReducers} from '../model/reducers';

/** An article's content at the backend, without the text's name, which the client sends in front of the content. */
export const contentOf = (backend: Backend, articleId?: string) =>
  separateName(backend.db.get('Article', articleId)?.content).content;

export const allContents = (backend: Backend) =>
  backend.db.find('Article').map(({objectId}) => contentOf(backend, objectId));

/** Makes a real store with the content slices and a backend of its own, and signs in one of the sample users. */
export async function startContent(nickname: string): Promise<{backend: Backend; store: TestStore}> {
  // tests provoke failures, and each one is logged
  jest.spyOn(console, 'warn').mockImplementation();
  const {backend, store} = await startUserStore(contentReducers);
  const userId = idFromName(nickname);
  await store.dispatch(loginWithSessionToken({token: openSession(backend.db, userId)}));
  await store.dispatch(fetchUserInfo({userId}));
  return {backend, store};
}
