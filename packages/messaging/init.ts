import {initMessageClient, initRealTime} from './api/RealtimeClientApi';
import type {RealtimeSettings} from './api/RestServerConfig';
import {readFilesWith} from './api/sending';

interface Options {
  leancloud: RealtimeSettings & {shouldInitialClient?: boolean; systemAdminId?: string};
  /** Where a file that a message brings can be read now. */
  readFile?: (localUri: string) => Promise<string>;
}

/** Prepares messaging for a backend application; the backend library gets its settings from the user package. */
export function init({leancloud, readFile}: Options) {
  initRealTime(leancloud);
  if (readFile) readFilesWith(readFile);
  if (leancloud.shouldInitialClient && leancloud.systemAdminId) initMessageClient({userId: leancloud.systemAdminId});
}
