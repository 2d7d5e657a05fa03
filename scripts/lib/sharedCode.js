const {createContext, runInContext} = require('node:vm');

/**
 * Matches `import()` in the bundler's output. If an `import()` isn't found, its module loads earlier than necessary,
 * which does no harm.
 */
const IMPORT_CALL = /\(\w+\[(\d+)\],\w+\.paths\b/g;

/**
 * Returns the modules that a file defines, by id: their code and the ids of the modules that they need at once. Fails
 * if the file does anything else.
 */
function modulesOf(script) {
  const modules = new Map();
  const define = (factory, id, named) => {
    const {paths, ...others} = named;
    const late = new Set(Array.from(String(factory).matchAll(IMPORT_CALL), ([, place]) => place));
    const needed = Object.keys(others).filter(place => !late.has(place));
    modules.set(id, {
      needed: needed.map(place => others[place]),
      text: `__d(${factory},${id},${JSON.stringify(named)});\n`,
    });
  };
  runInContext(script, createContext({__d: define}));
  return modules;
}

/**
 * Splits `shared`, a script with the modules that several scenes share: `first` has those that the scripts
 * `firstScenes` need at once, `rest` all others. `ids` are the ids of the modules in `first`.
 */
exports.splitShared = function splitShared(shared, firstScenes) {
  const modules = modulesOf(shared);
  const first = new Set();
  const reach = id => {
    if (!modules.has(id) || first.has(id)) return;
    first.add(id);
    modules.get(id).needed.forEach(reach);
  };
  for (const scene of firstScenes) for (const {needed} of modulesOf(scene).values()) needed.forEach(reach);
  const textOf = isWanted => [...modules].map(([id, {text}]) => (isWanted(id) ? text : '')).join('');
  return {first: textOf(id => first.has(id)), rest: textOf(id => !first.has(id)), ids: [...first]};
};
