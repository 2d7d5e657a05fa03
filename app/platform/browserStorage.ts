import {createStore, delMany, get, keys, set, type UseStore, update} from 'idb-keyval';
import {suspendAfterPageEnd} from './pageEndGuard';

interface Table {
  get<T>(name: string): Promise<T | undefined>;
  set(name: string, value: unknown): Promise<void>;
  update<T>(name: string, change: (value: T | undefined) => T): Promise<void>;
  remove(names: string[]): Promise<void>;
  names(): Promise<string[]>;
}

interface Tables {
  texts: Table;
  secrets: Table;
  files: Table;
}

function inDatabase(database: UseStore): Table {
  const store = suspendAfterPageEnd(database);
  return {
    get: name => get(name, store),
    set: (name, value) => set(name, value, store),
    update: (name, change) => update(name, change, store),
    remove: names => delMany(names, store),
    names: () => keys(store),
  };
}

function inMemory(): Table {
  const values = new Map<string, any>();
  return {
    get: async name => values.get(name),
    set: async (name, value) => void values.set(name, value),
    update: async (name, change) => void values.set(name, change(values.get(name))),
    remove: async names => {
      for (const name of names) values.delete(name);
    },
    names: async () => [...values.keys()],
  };
}

async function openDatabases(): Promise<Tables> {
  const texts = inDatabase(createStore('wexa', 'texts'));
  const secrets = inDatabase(createStore('wexa-protected', 'secrets'));
  const files = inDatabase(createStore('wexa-files', 'files'));
  await Promise.all([texts.names(), secrets.names(), files.names()]);
  return {texts, secrets, files};
}

const STEPS = 20;
const STEP = 200;

/**
 * Fails after 4 seconds. It waits in short steps, because one long timer could end before a busy page has received the
 * database's response.
 */
async function failAfterTimeout(): Promise<never> {
  for (let step = 0; step < STEPS; step += 1) await new Promise(resolve => setTimeout(resolve, STEP));
  throw new Error('The databases do not respond');
}

const HAS_OPENED = 'wexa-storage';

/**
 * Waits at most 4 seconds for the databases, because some browsers never open them. Databases that have opened before
 * may contain the user's texts: the app waits for them without a limit.
 */
async function openInTime(): Promise<Tables> {
  const hasOpenedBefore = localStorage.getItem(HAS_OPENED);
  const opening = openDatabases();
  opening.then(() => localStorage.setItem(HAS_OPENED, 'yes')).catch(() => undefined);
  return hasOpenedBefore ? opening : Promise.race([opening, failAfterTimeout()]);
}

let tables: Promise<Tables> | undefined;

/**
 * The app's storage in this browser. In private windows, and where storage is blocked, the databases may be missing or
 * never respond: then all tables are in memory until the page closes. If only some tables were in memory, the app could
 * combine one user's token with another user's data.
 */
export function browserStorage(): Promise<Tables> {
  tables ??= openInTime().catch(() => ({
    texts: inMemory(),
    secrets: inMemory(),
    files: inMemory(),
  }));
  return tables;
}
