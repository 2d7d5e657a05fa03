const {createContext, runInContext} = require('node:vm');

/** `import()`, as the bundler writes it. Where it isn't found, a module counts as needed at once, which does no harm. */
const LATE = /\(\w+\[(\d+)\],\w+\.paths\b/g;

/** The modules of a file that only defines some: each with its number, those it needs at once, and its text. */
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
 * Parts what several scenes share: what the first ones reach in it, and the rest. Also tells the numbers of the modules
 * in the first part.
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
