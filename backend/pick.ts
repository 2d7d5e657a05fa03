/** Copies only these fields, if they are set, so that other fields of a request are never stored. */
export const pick = <T extends object, K extends keyof T>(object: T, names: readonly K[]): Pick<T, K> =>
  Object.fromEntries(names.filter(name => object[name] !== undefined).map(name => [name, object[name]])) as Pick<T, K>;
