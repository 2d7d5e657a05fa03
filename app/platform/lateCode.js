const load = require('expo/internal/async-require-module');

/**
 * What several scenes share is one file of the built page, which comes with the first scene (`scripts/build.mjs`). Code
 * that lies in it has no address of its own: '' asks for that file, should it be missing still.
 */
const loadLate = (id, addresses, name) =>
  load(id, process.env.EXPO_OS === 'web' && !addresses?.[id] ? {...addresses, [id]: ''} : addresses, name);

module.exports = Object.assign(loadLate, load);
