import {browserStorage} from './browserStorage';
import type {KeyValueStore} from './keyValueStore';
import {restorePageEndWrites} from './pageEndWrites.web';

const table = async () => (await browserStorage()).texts;

export const keyValueStore: KeyValueStore = {
  get: async key => (await table()).get(key),
  set: async (key, text) => (await table()).set(key, text),
  update: async (key, change) => (await table()).update(key, change),
  remove: async keys => (await table()).remove(keys),
  async keys() {
    const texts = await table();
    // `restorePageEndWrites` fails where the browser blocks storage
    await restorePageEndWrites(texts).catch(() => undefined);
    return texts.names();
  },
};
