import {createStore, delMany, get, keys, set, type UseStore, update} from 'idb-keyval';
import {isSafari} from './isSafari';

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

/** What has begun in the databases. */
const begun = new Set<IDBTransaction>();
let here = Promise.resolve();

function breakOff({persisted}: PageTransitionEvent) {
  if (!persisted) return;
  const start = localStorage.getItem(HAS_ANSWERED);
  // a page that was opened since may have gone on with the same texts
  const comeBack = (resolve: () => void) => localStorage.getItem(HAS_ANSWERED) === start && resolve();
  here = new Promise(resolve => addEventListener('pageshow', () => comeBack(resolve), {once: true}));
  for (const transaction of begun) {
    try {
      transaction.abort();
    } catch {
      // it is ending by itself
    }
  }
}

// Safari keeps a page that was left as it stands: what it had begun would shut out every page after it
if (isSafari) addEventListener('pagehide', breakOff);

/** What was broken off is done when the page is there again. */
const whileHere =
  (store: UseStore): UseStore =>
  async (mode, use) => {
    for (;;) {
      await here;
      const visit = here;
      try {
        return await store(mode, table => {
          const {transaction} = table;
          begun.add(transaction);
          for (const end of ['complete', 'abort']) transaction.addEventListener(end, () => begun.delete(transaction));
          if (visit !== here) transaction.abort();
          return use(table);
        });
      } catch (error) {
        if (visit === here) throw error;
      }
    }
  };

function inDatabase(name: string, place: string): Table {
  const plain = createStore(name, place);
  const store = isSafari ? whileHere(plain) : plain;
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
  const texts = inDatabase('wexa', 'texts');
  const secrets = inDatabase('wexa-protected', 'secrets');
  const files = inDatabase('wexa-files', 'files');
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

/** Since when. */
const HAS_ANSWERED = 'wexa-storage';

/** Where it has worked before there is somebody's work in it: however slow it is, it is waited for. */
async function openInTime(): Promise<Tables> {
  const hasAnswered = localStorage.getItem(HAS_ANSWERED);
  const opening = openDatabases();
  opening.then(() => localStorage.setItem(HAS_ANSWERED, String(Date.now()))).catch(() => undefined);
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
