import {readFilesWith} from './api/localFiles';
import {initRealTime, type RealtimeSettings} from './api/RestServerConfig';

interface Options {
  leancloud: RealtimeSettings & {shouldInitialClient?: boolean; systemAdminId?: string};
  /** Where a file that a message brings can be read now. */
  readFile?: (localUri: string) => Promise<string>;
}

/** Prepares messaging for a backend application; the backend library gets its settings from the user package. */
export function init({leancloud, readFile}: Options) {
  initRealTime(leancloud);
  if (readFile) readFilesWith(readFile);
  const {shouldInitialClient, systemAdminId: userId} = leancloud;
  if (shouldInitialClient && userId) {
    import('./api/RealtimeClientApi').then(({initMessageClient}) => initMessageClient({userId}));
  }
}
