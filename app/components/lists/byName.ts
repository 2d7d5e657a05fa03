/** What a list hands on to its cells under the same name: operations or props of its own. */
export const byName = (...names: string[]) => Object.fromEntries(names.map(name => [name, name]));
