import AV from 'leancloud-storage/core';
import {initLibrary, library} from '@/packages/common/cloud/library';
import {type Backend, type BackendOptions, createBackend} from './backend';
import {idOf} from './ids';
import {inProcess} from './inProcess';
import {openSession} from './people/sessions';

/** A fresh backend that the client library speaks to in this process; nobody is signed in. */
export async function testBackend(options?: BackendOptions): Promise<Backend> {
  const backend = createBackend({quiet: true, ...options});
  initLibrary({appId: 'app', appKey: 'key', serverURL: 'http://backend.test'}, inProcess(backend));
  await (await library()).User.logOut();
  return backend;
}

/** Signs in a person of the situation. */
export const signIn = ({db}: Backend, nickname: string) => AV.User.become(openSession(db, idOf(nickname)));
