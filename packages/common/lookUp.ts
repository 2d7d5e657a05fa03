/** What a table says of a text that may be none of its own, because it comes from outside. */
export const lookUp = <K extends string, V>(table: Readonly<Record<K, V>>, text: string | undefined): V | undefined =>
  text !== undefined && Object.hasOwn(table, text) ? table[text as K] : undefined;
