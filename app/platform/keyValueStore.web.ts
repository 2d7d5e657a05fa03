import {browserTables} from './browserTables';
import type {KeyValueStore} from './keyValueStore';
import {takeLast} from './lastTexts.web';

const table = async () => (await browserTables()).texts;

export const keyValueStore: KeyValueStore = {
  get: async key => (await table()).get(key),
  set: async (key, text) => (await table()).set(key, text),
  update: async (key, change) => (await table()).update(key, change),
  remove: async keys => (await table()).remove(keys),
  async keys() {
    const texts = await table();
    // where storage is blocked there are none
    await takeLast(texts.set).catch(() => undefined);
    return texts.names();
  },
};
