const load = require('expo/internal/async-require-module');

/**
 * What several scenes share is one file of the built page, which comes with the first scene (`scripts/build.mjs`). Code
 * that lies in it has no address of its own: '' asks for that file, should it be missing still. While one develops there
 * is no such file, and what can't be had has failed itself.
 */
const isInShared = (id, addresses) => process.env.EXPO_OS === 'web' && !__DEV__ && !addresses?.[id];
const loadLate = (id, addresses, name) =>
  load(id, isInShared(id, addresses) ? {...addresses, [id]: ''} : addresses, name);

module.exports = Object.assign(loadLate, load);
