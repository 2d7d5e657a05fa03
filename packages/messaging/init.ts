import {readFilesWith} from './api/localFiles';
import {initRealTime, type RealtimeSettings} from './api/RestServerConfig';

interface Options {
  leancloud: RealtimeSettings & {shouldInitialClient?: boolean; systemAdminId?: string};
  /** Resolves with the current URL of a saved file, whose stored path may be out of date. */
  readFile?: (localUri: string) => Promise<string>;
}

/** Initialises messaging for a backend application. The user package initialises the backend library itself. */
export function init({leancloud, readFile}: Options) {
  initRealTime(leancloud);
  if (readFile) readFilesWith(readFile);
  const {shouldInitialClient, systemAdminId: userId} = leancloud;
  if (shouldInitialClient && userId) {
    import('./api/RealtimeClientApi').then(({initMessageClient}) => initMessageClient({userId}));
  }
}
