import {keyValueStore} from '@/app/platform/keyValueStore';

interface Pinnable {
  type: string;
  groupId: string;
  isTop?: boolean;
}

const KEY = 'RecommendTopKeys';

export const topKeyOf = ({type, groupId}: Pinnable) => type + groupId;

function parse(text?: string): string[] {
  try {
    const keys = JSON.parse(text ?? '');
    return Array.isArray(keys) ? keys : [];
  } catch {
    return [];
  }
}

/** The modules that this device has pinned, the latest first. */
export const getRecommendTopKeys = (): Promise<string[]> => keyValueStore.get(KEY).then(parse, () => []);

let queue: Promise<unknown> = Promise.resolve();

/** Pins a module or takes its pin away; answers the new list. Quick presses wait for each other. */
export function topRecommendModel(model: Pinnable): Promise<string[]> {
  const key = topKeyOf(model);
  const toggle = async () => {
    // one that can't be read must not be overwritten
    const keys = parse(await keyValueStore.get(KEY));
    const changed = keys.includes(key) ? keys.filter(each => each !== key) : [key, ...keys];
    await keyValueStore.set(KEY, JSON.stringify(changed));
    return changed;
  };
  const toggled = queue.then(toggle);
  queue = toggled.catch(() => undefined);
  return toggled;
}

/** Pinned modules first, in the order of the list; the others stay as they were. */
export const sortRecommendModels = <M extends Pinnable>(models: M[], keys: string[]): M[] => [
  ...keys.flatMap(key => models.filter(model => topKeyOf(model) === key).map(model => ({isTop: true, ...model}))),
  ...models.filter(model => !keys.includes(topKeyOf(model))),
];
