const load = require('expo/internal/async-require-module');

/**
 * What several scenes share stands in two files of the built page, which come with the first scenes that need them
 * (`scripts/build.mjs`). Code that lies there has no address of its own: its number asks for the right file, should that
 * be missing still. While one develops there are no such files, and what can't be had has failed itself.
 */
const isInShared = (id, addresses) => process.env.EXPO_OS === 'web' && !__DEV__ && !addresses?.[id];
const loadLate = (id, addresses, name) =>
  load(id, isInShared(id, addresses) ? {...addresses, [id]: id} : addresses, name);

module.exports = Object.assign(loadLate, load);
