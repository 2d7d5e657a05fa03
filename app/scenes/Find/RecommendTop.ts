import {keyValueStore} from '@/app/platform/keyValueStore';

interface Pinnable {
  type: string;
  groupId: string;
  isTop?: boolean;
}

const KEY = 'RecommendTopKeys';

export const moduleKeyOf = ({type, groupId}: Pinnable) => type + groupId;

function parse(text?: string): string[] {
  try {
    const keys = JSON.parse(text ?? '');
    return Array.isArray(keys) ? keys : [];
  } catch {
    return [];
  }
}

/** The keys of the modules pinned on this device, the latest first. */
export const getRecommendTopKeys = (): Promise<string[]> => keyValueStore.get(KEY).then(parse, () => []);

let queue: Promise<unknown> = Promise.resolve();

/**
 * Pins a module, or unpins it, and returns the new list. Calls run one after the other, so that quick presses don't
 * overwrite each other.
 */
export function topRecommendModel(model: Pinnable): Promise<string[]> {
  const key = moduleKeyOf(model);
  const toggle = async () => {
    // throws if the list can't be read, so that it isn't overwritten
    const keys = parse(await keyValueStore.get(KEY));
    const changed = keys.includes(key) ? keys.filter(each => each !== key) : [key, ...keys];
    await keyValueStore.set(KEY, JSON.stringify(changed));
    return changed;
  };
  const toggled = queue.then(toggle);
  queue = toggled.catch(() => undefined);
  return toggled;
}

/** Puts the pinned modules first, in the order of `keys`; the others keep their order. */
export const sortRecommendModels = <M extends Pinnable>(models: M[], keys: string[]): M[] => [
  ...keys.flatMap(key => models.filter(model => moduleKeyOf(model) === key).map(model => ({isTop: true, ...model}))),
  ...models.filter(model => !keys.includes(moduleKeyOf(model))),
];
