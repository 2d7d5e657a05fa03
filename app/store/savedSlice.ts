import {isImmutable, isRecord} from 'immutable';
import type {PersistTransform} from '@/packages/common/persist';
import {plain} from '@/packages/common/plain';
import {isPlainObject} from '@/packages/common/reuseEqual';
import {accountIdOf} from '@/packages/common/slices';
import type {RootState} from '@/packages/common/state';

const transformersOf = (transforms: PersistTransform[], key: string) => transforms.filter(each => each.key === key);

/** Whether `before` and `now` differ in content that only this device has, such as unsent messages. */
export const hasUnsentChanged = (transforms: PersistTransform[], key: string, before: unknown, now: unknown) =>
  transformersOf(transforms, key).some(({unsent}) => unsent && (!before || unsent(before) !== unsent(now)));

const texts = new WeakMap<object, string>();

/** Cached for immutable values, because most of a slice doesn't change between two saves. */
function jsonOf(value: unknown): string | undefined {
  if (!isImmutable(value)) return JSON.stringify(value);
  let text = texts.get(value);
  if (text === undefined) {
    text = JSON.stringify(plain(value));
    texts.set(value, text);
  }
  return text;
}

type Saving = [state: RootState, key: keyof RootState, transforms: PersistTransform[], lean?: boolean];

/** Returns the JSON in which a slice is saved. `lean` leaves out what can be fetched again. */
export const serializeSlice = async (...saving: Saving): Promise<string> => (await serializeMerged(...saving))();

/**
 * Serializes this window's slice. Returns a function that takes the stored JSON and returns the JSON to save, which also
 * contains the unsent data of other windows.
 */
export async function serializeMerged(...[state, key, transforms, lean = false]: Saving) {
  const transformers = transformersOf(transforms, key);
  const own = await transformers.reduce(
    async (before, transform) => transform.save(await before, lean),
    Promise.resolve<unknown>(state[key]),
  );
  return (stored?: string) => {
    const value = transformers.reduce(
      (before, {mergeOtherWindows}) => (mergeOtherWindows ? mergeOtherWindows(before, parseSlice(stored)) : before),
      own,
    );
    return serializeFields(value, accountIdOf(state));
  };
}

/** Undefined when the text isn't a saved slice. */
export function parseSlice(text: string | undefined): {[field: string]: unknown; savedFor?: string} | undefined {
  try {
    const saved: unknown = text && JSON.parse(text);
    return isPlainObject(saved) ? saved : undefined;
  } catch {
    return undefined;
  }
}

/** The user who was signed in when a slice was saved. */
export const savedUserIn = (text: string | undefined) => parseSlice(text)?.savedFor;

function serializeFields(value: unknown, savedFor: string | undefined): string {
  const fields = {...(isRecord(value) ? value.toObject() : (value as object)), savedFor};
  let text = '';
  for (const [name, field] of Object.entries(fields)) {
    const json = jsonOf(field);
    // joining an array would copy megabytes of text once more
    if (json !== undefined) text += `${text && ','}${JSON.stringify(name)}:${json}`;
  }
  return `{${text}}`;
}

export interface RestoredSlice {
  value: any;
  /** The user who was signed in when the slice was saved. */
  savedFor?: string;
}

/** Undefined when the text isn't a saved slice. */
export async function readSlice(
  text: string | undefined,
  key: keyof RootState,
  transforms: PersistTransform[],
): Promise<RestoredSlice | undefined> {
  const saved = parseSlice(text);
  if (!saved) return undefined;
  const {savedFor, ...slice} = saved;
  const value = await transformersOf(transforms, key).reduceRight(
    async (before, transform) => transform.restore(await before),
    Promise.resolve<unknown>(slice),
  );
  return {value, savedFor};
}
