import {existsSync, mkdirSync, readFileSync, renameSync, rmSync, writeFileSync} from 'node:fs';
import {dirname, join} from 'node:path';
import type {Database} from './database';
import type {FileStore} from './rest/routes';

const SAVE_DELAY = 300;
const RETRY_DELAY = 5000;

/** Stores uploaded files in a folder, or in memory without one. */
export function createFileStore(folder?: string): FileStore {
  const inMemory = new Map<string, Uint8Array>();
  if (!folder)
    return {put: (id, data) => void inMemory.set(id, data), get: id => inMemory.get(id), clear: () => inMemory.clear()};
  return {
    put(id, data) {
      mkdirSync(folder, {recursive: true});
      writeFileSync(join(folder, id), data);
    },
    get: id => (existsSync(join(folder, id)) ? readFileSync(join(folder, id)) : undefined),
    clear: () => rmSync(folder, {recursive: true, force: true}),
  };
}

/** Writes the data shortly after each change. Returns a function that writes at once, for the end of the process. */
export function autosaveToFile(db: Database, file: string): () => void {
  let timer: NodeJS.Timeout | undefined;

  function write() {
    timer = undefined;
    try {
      mkdirSync(dirname(file), {recursive: true});
      // a crash while writing must not destroy the old file
      writeFileSync(`${file}.new`, JSON.stringify(db.dump()));
      renameSync(`${file}.new`, file);
    } catch (error) {
      console.error(`The latest data isn't saved yet: ${(error as Error).message}`);
      timer = setTimeout(write, RETRY_DELAY);
    }
  }

  db.onChange(() => {
    timer ??= setTimeout(write, SAVE_DELAY);
  });
  return () => {
    if (!timer) return;
    clearTimeout(timer);
    write();
    clearTimeout(timer);
    timer = undefined;
  };
}

/** Loads the data from the file; returns false if the file doesn't exist. */
export function loadFromFile(db: Database, file: string): boolean {
  if (!existsSync(file)) return false;
  try {
    db.load(JSON.parse(readFileSync(file, 'utf8')));
  } catch (error) {
    throw new Error(`${file} can't be read (${(error as Error).message}). Move it away to start afresh.`);
  }
  return true;
}
