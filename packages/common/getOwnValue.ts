/** Looks up a key that comes from outside. Returns undefined for unknown and for inherited keys ("constructor"). */
export const getOwnValue = <K extends string, V>(
  table: Readonly<Record<K, V>>,
  text: string | undefined,
): V | undefined => (text !== undefined && Object.hasOwn(table, text) ? table[text as K] : undefined);
