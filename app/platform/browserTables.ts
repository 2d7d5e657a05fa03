import {createStore, delMany, get, keys, set, type UseStore, update} from 'idb-keyval';
import {untilLeft} from './leftPage';

/** Values by their names. */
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
  const store = untilLeft(database);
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

/** Ends after some seconds. They go by in short steps: one long one may end before a busy page hears the answer. */
async function longEnough(): Promise<never> {
  for (let step = 0; step < STEPS; step += 1) await new Promise(resolve => setTimeout(resolve, STEP));
  throw new Error('no answer');
}

const HAS_ANSWERED = 'wexa-storage';

/** Where it has worked before there is somebody's work in it: however slow it is, it is waited for. */
async function openInTime(): Promise<Tables> {
  const hasAnswered = localStorage.getItem(HAS_ANSWERED);
  const opening = openDatabases();
  opening.then(() => localStorage.setItem(HAS_ANSWERED, 'yes')).catch(() => undefined);
  return hasAnswered ? opening : Promise.race([opening, longEnough()]);
}

let tables: Promise<Tables> | undefined;

/**
 * What this browser keeps for us. In private windows and where storage is blocked there may be no database, or one that
 * never answers: then the application works, and forgets everything when the page closes. All tables share this fate, or
 * the token of one visit would meet the user of another.
 */
export function browserTables(): Promise<Tables> {
  tables ??= openInTime().catch(() => ({
    texts: inMemory(),
    secrets: inMemory(),
    files: inMemory(),
  }));
  return tables;
}
