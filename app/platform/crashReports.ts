import {mask} from '@/packages/common/log';
import {loadCrashClient} from './crashClient';

export interface CrashClient {
  init(options: any): unknown;
  captureException(error: unknown, hint?: any): unknown;
}

interface Options {
  dsn?: string;
  tags: Record<string, string | undefined>;
}

const MOST_WAITING = 20;
/** Parts of the reporting client that aren't used: they would replace our error handlers, which also log errors. */
const CLIENT_HANDLERS = ['ReactNativeErrorHandlers', 'GlobalHandlers'];
let waiting: [error: unknown, isFatal?: boolean][] = [];
let client: CrashClient | undefined;
let options: Options | undefined;

/** Reports go to the service that `dsn` names. Without it, nothing is loaded or sent. */
export function configCrashReports(given: Options) {
  options = given;
}

export function captureException(error: unknown, isFatal?: boolean) {
  if (client) client.captureException(error, {level: isFatal ? 'fatal' : 'error'});
  else if (options?.dsn) waiting.push([error, isFatal]);
  if (waiting.length > MOST_WAITING) waiting.shift();
}

/** Loads the reporting client. Called after the first screen is shown, because the client is large. */
export async function startCrashReports() {
  if (!options?.dsn || client) return;
  const loaded = await loadCrashClient();
  loaded.init({
    dsn: options.dsn,
    initialScope: {tags: options.tags},
    integrations: (usual: {name: string}[]) => usual.filter(({name}) => !CLIENT_HANDLERS.includes(name)),
    sendDefaultPii: false,
    // breadcrumbs may contain the user's texts, and addresses with tokens
    maxBreadcrumbs: 0,
    beforeSend: withoutPersonalData,
  });
  client = loaded;
  for (const [error, isFatal] of waiting) captureException(error, isFatal);
  waiting = [];
}

function withoutPersonalData(event: any) {
  delete event.request;
  delete event.user;
  delete event.extra;
  for (const exception of event.exception?.values ?? []) exception.value = mask(exception.value ?? '');
  return event;
}
