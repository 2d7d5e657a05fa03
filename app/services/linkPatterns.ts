/** Returns what the expression matches in a path, or undefined. */
type Find = (path: string) => object | undefined;

export function createMatcher(expression: string | RegExp): Find {
  if (typeof expression !== 'string') return path => matchOf(expression, path);
  if (expression.includes(':')) return parameterFinder(expression);
  return path => (path === expression ? {expression} : undefined);
}

function matchOf(expression: RegExp, path: string) {
  // a global expression would continue after its last match
  expression.lastIndex = 0;
  const match = expression.exec(path);
  return match ? {path, match} : undefined;
}

/** "/feed/:id" matches the rest of the path as `id`, without the slashes; an empty id doesn't match. */
function parameterFinder(expression: string): Find {
  // `split` puts the names of the parameters at the odd indexes
  const parts = expression.split(/\/:([^/]*)/);
  const names = parts.filter((_, index) => index % 2);
  const patterns = parts.map((part, index) => {
    if (index % 2) return index === 1 ? '(/.*)' : '(/.*)?';
    return part.replace(/[\\^$.*+?()[\]{}|]/g, '\\$&');
  });
  const pattern = new RegExp(`^${patterns.join('')}$`);
  return path => {
    const [text, ...found] = pattern.exec(path) ?? [];
    const values = found.map(value => value?.replaceAll('/', ''));
    if (!values.some(Boolean)) return undefined;
    return {...Object.fromEntries(names.map((name, index) => [name, values[index]])), path: text};
  };
}
