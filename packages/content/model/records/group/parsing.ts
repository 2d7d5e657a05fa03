export type Fields = {[field: string]: any};

export const isObject = (value: unknown): value is Fields =>
  typeof value === 'object' && value !== null && !Array.isArray(value);

/**
 * Only what a backend object holds, so that merging it changes nothing else. `rename` says for a key which field it
 * becomes and with what value; what it leaves open keeps its name, and what is no field of the record is dropped.
 */
export function pureFieldsOf<F extends object>(
  object: any,
  props: F,
  rename: (key: string, value: any) => Fields | undefined,
): Partial<F> {
  const json = typeof object?.toJSON === 'function' ? object.toJSON() : object;
  const fields: Fields = {};
  for (const [key, value] of Object.entries(isObject(json) ? json : {})) {
    const renamed = rename(key, value);
    if (renamed) Object.assign(fields, renamed);
    else if (key in props) fields[key] = value;
  }
  return fields as Partial<F>;
}
