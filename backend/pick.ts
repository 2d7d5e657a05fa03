/** These fields of an object, as far as it has them: what else a request carries is never stored. */
export const pick = <T extends object, K extends keyof T>(object: T, names: readonly K[]): Pick<T, K> =>
  Object.fromEntries(names.filter(name => object[name] !== undefined).map(name => [name, object[name]])) as Pick<T, K>;
