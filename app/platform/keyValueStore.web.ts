import {createStore, delMany, get, keys, set, update} from 'idb-keyval';
import type {KeyValueStore} from './keyValueStore';

const database = createStore('wexa', 'texts');

export const keyValueStore: KeyValueStore = {
  get: key => get<string>(key, database),
  set: (key, text) => set(key, text, database),
  update: (key, change) => update<string>(key, change, database),
  remove: names => delMany(names, database),
  keys: () => keys<string>(database),
};
