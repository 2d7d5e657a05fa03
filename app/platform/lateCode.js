const load = require('expo/internal/async-require-module');

/**
 * The build puts code that several scenes share into two files, which load with the first scenes that need them: see
 * `scripts/build.mjs`. Modules in these files have no address of their own, so the module's id is used to load the
 * right file. In development there are no such files.
 */
const isInShared = (id, addresses) => process.env.EXPO_OS === 'web' && !__DEV__ && !addresses?.[id];
const loadLate = (id, addresses, name) =>
  load(id, isInShared(id, addresses) ? {...addresses, [id]: id} : addresses, name);

module.exports = Object.assign(loadLate, load);
