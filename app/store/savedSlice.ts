import {isImmutable, isRecord} from 'immutable';
import {isPlainObject} from '@/packages/common/keep';
import type {PersistTransform} from '@/packages/common/persist';
import {plain} from '@/packages/common/plain';
import {accountOf} from '@/packages/common/slices';
import type {RootState} from '@/packages/common/state';

const transformersOf = (transforms: PersistTransform[], key: string) => transforms.filter(each => each.key === key);

/** Whether something that nobody else has came or went since. */
export const hasOtherUnsent = (transforms: PersistTransform[], key: string, before: unknown, now: unknown) =>
  transformersOf(transforms, key).some(({unsent}) => unsent && (!before || unsent(before) !== unsent(now)));

const texts = new WeakMap<object, string>();

/** Made once for as long as the value is the same: most of a slice doesn't change between two savings. */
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

/** A slice as the device keeps it. `lean` leaves out what can be fetched again. */
export const textOf = async (...saving: Saving): Promise<string> => (await textOver(...saving))();

/** Makes the same in place of the text that stands there: another window may have written that. */
export async function textOver(...[state, key, transforms, lean = false]: Saving) {
  const transformers = transformersOf(transforms, key);
  const own = await transformers.reduce(
    async (before, transform) => transform.save(await before, lean),
    Promise.resolve<unknown>(state[key]),
  );
  return (stored?: string) => {
    const value = transformers.reduce(
      (before, {withOthers}) => (withOthers ? withOthers(before, parsed(stored)) : before),
      own,
    );
    return textFrom(value, accountOf(state));
  };
}

/** Nothing when the text is none of a slice. */
export function parsed(text: string | undefined): {[field: string]: unknown; savedFor?: string} | undefined {
  try {
    const saved: unknown = text && JSON.parse(text);
    return isPlainObject(saved) ? saved : undefined;
  } catch {
    return undefined;
  }
}

/** Who was signed in where a slice was saved. */
export const savedForIn = (text: string | undefined) => parsed(text)?.savedFor;

function textFrom(value: unknown, savedFor: string | undefined): string {
  const fields = {...(isRecord(value) ? value.toObject() : (value as object)), savedFor};
  let text = '';
  for (const [name, field] of Object.entries(fields)) {
    const json = jsonOf(field);
    // joining a list would copy millions of letters once more
    if (json !== undefined) text += `${text && ','}${JSON.stringify(name)}:${json}`;
  }
  return `{${text}}`;
}

export interface ReadSlice {
  value: any;
  /** Who was signed in when it was saved. */
  savedFor?: string;
}

/** Nothing when the text is none of a slice. */
export async function readSlice(
  text: string | undefined,
  key: keyof RootState,
  transforms: PersistTransform[],
): Promise<ReadSlice | undefined> {
  const saved = parsed(text);
  if (!saved) return undefined;
  const {savedFor, ...slice} = saved;
  const value = await transformersOf(transforms, key).reduceRight(
    async (before, transform) => transform.restore(await before),
    Promise.resolve<unknown>(slice),
  );
  return {value, savedFor};
}
