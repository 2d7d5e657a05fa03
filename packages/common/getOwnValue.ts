/** Looks up a key that comes from outside. Unknown keys give undefined, also names that every object inherits. */
export const getOwnValue = <K extends string, V>(
  table: Readonly<Record<K, V>>,
  text: string | undefined,
): V | undefined => (text !== undefined && Object.hasOwn(table, text) ? table[text as K] : undefined);
