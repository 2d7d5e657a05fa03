/** What an expression found in a path. */
type Find = (path: string) => object | undefined;

export function finder(expression: string | RegExp): Find {
  if (typeof expression !== 'string') return path => matchOf(expression, path);
  if (expression.includes(':')) return parameterFinder(expression);
  return path => (path === expression ? {expression} : undefined);
}

function matchOf(expression: RegExp, path: string) {
  // a global expression would go on where it ended the last time
  expression.lastIndex = 0;
  const match = expression.exec(path);
  return match ? {path, match} : undefined;
}

/** "/feed/:id" takes the rest of the path as its id, without the slashes; one without an id doesn't fit. */
function parameterFinder(expression: string): Find {
  // the names stand at the odd places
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
