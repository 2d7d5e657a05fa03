import {setFileLocator} from './api/localFiles';
import {initRealTime, type RealtimeSettings} from './api/RestServerConfig';

interface Options {
  leancloud: RealtimeSettings & {shouldInitialClient?: boolean; systemAdminId?: string};
  /** Resolves with the current URL of a saved file, whose stored path may be out of date. */
  locateFile?: (localUri: string) => Promise<string>;
}

/** Sets the backend application for messaging. The backend library is initialised separately, with `initLibrary`. */
export function init({leancloud, locateFile}: Options) {
  initRealTime(leancloud);
  if (locateFile) setFileLocator(locateFile);
  const {shouldInitialClient, systemAdminId: userId} = leancloud;
  if (shouldInitialClient && userId) {
    import('./api/RealtimeClientApi').then(({initMessageClient}) => initMessageClient({userId}));
  }
}
