const load = require('expo/internal/async-require-module');

/**
 * Whether the build has moved a module into one of the two files that several scenes share (see `scripts/build.mjs`).
 * Such a module has no URL of its own, so the loader finds the file by the module's id. In development there are no
 * such files.
 */
const isInShared = (id, addresses) => process.env.EXPO_OS === 'web' && !__DEV__ && !addresses?.[id];
const loadLate = (id, addresses, name) =>
  load(id, isInShared(id, addresses) ? {...addresses, [id]: id} : addresses, name);

module.exports = Object.assign(loadLate, load);
