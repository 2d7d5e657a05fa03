const {createContext, runInContext} = require('node:vm');

/**
 * Matches `import()` as the bundler writes it. A module whose `import()` isn't found counts as needed at once, which
 * does no harm.
 */
const LATE = /\(\w+\[(\d+)\],\w+\.paths\b/g;

/**
 * The modules that a file defines, by their numbers, each with its code and the modules that it needs at once. Fails if
 * the file does anything else.
 */
function modulesOf(script) {
  const modules = new Map();
  const define = (factory, id, named) => {
    const {paths, ...others} = named;
    const late = new Set(Array.from(String(factory).matchAll(LATE), ([, place]) => place));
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
 * Splits the modules that several scenes share into those that `firstScenes` need, and the rest. `ids` are the numbers
 * of the modules in `first`.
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
