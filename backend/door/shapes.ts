/** What a type allows, as data that can be held against a value. */
export type Shape =
  | 'any'
  | 'object'
  | 'text'
  | 'number'
  /** An ISO text or milliseconds. */
  | 'time'
  | {is: unknown[]}
  | {oneOf: Shape[]}
  | {list: Shape}
  | {tuple: Shape[]}
  | {fields: {[name: string]: Shape}; optional: string[]; others?: Shape};

/** Says which part of a value doesn't fit. */
export class Misfit {
  constructor(readonly path = '') {}
}

/** Nobody fills the pages of others: texts end here, but for `content`, which people write at length. */
const LONGEST_TEXT = 5000;
const LONGEST_CONTENT = 1_000_000;

const isObject = (value: unknown): value is {[name: string]: unknown} =>
  typeof value === 'object' && value !== null && !Array.isArray(value);

const SIMPLE: {[shape in Extract<Shape, string>]: (value: any, name: string) => boolean} = {
  any: () => true,
  object: isObject,
  text: (value, name) =>
    typeof value === 'string' && value.length <= (name === 'content' ? LONGEST_CONTENT : LONGEST_TEXT),
  number: Number.isFinite,
  time: value => ['string', 'number'].includes(typeof value) && !Number.isNaN(new Date(value).getTime()),
};

/** The value with nothing in it but what the shape names, or where it doesn't fit. */
export function conform(shape: Shape, value: unknown, name = ''): unknown {
  if (typeof shape === 'string') return SIMPLE[shape](value, name) ? value : new Misfit();
  if ('is' in shape) return shape.is.includes(value) ? value : new Misfit();
  if ('oneOf' in shape) {
    const fitting = shape.oneOf.map(one => conform(one, value)).filter(one => !(one instanceof Misfit));
    if (!fitting.length) return new Misfit();
    // kinds of objects may share fields, and each names its own
    return isObject(value) ? Object.assign({}, ...fitting) : fitting[0];
  }
  if ('fields' in shape) return isObject(value) ? fitFields(shape, value) : new Misfit();
  if (!Array.isArray(value) || ('tuple' in shape && value.length !== shape.tuple.length)) return new Misfit();
  const parts = fitParts(
    value.map((one, index) => [`${index}`, 'list' in shape ? shape.list : shape.tuple[index], one]),
  );
  return parts instanceof Misfit ? parts : parts.map(([, one]) => one);
}

/** Absent is absent, also when it is sent as null. */
function fitFields({fields, optional, others}: Extract<Shape, {fields: object}>, value: {[name: string]: unknown}) {
  const named = Object.keys(fields).filter(name => value[name] != null || !optional.includes(name));
  const free = others ? Object.keys(value).filter(name => !Object.hasOwn(fields, name)) : [];
  const parts = fitParts(
    [...named, ...free].map(name => [name, Object.hasOwn(fields, name) ? fields[name] : others!, value[name]]),
  );
  return parts instanceof Misfit ? parts : Object.fromEntries(parts);
}

function fitParts(parts: [name: string, shape: Shape, value: unknown][]): [name: string, value: unknown][] | Misfit {
  const fitted: [string, unknown][] = [];
  for (const [name, shape, value] of parts) {
    const one = conform(shape, value, name);
    if (one instanceof Misfit) return new Misfit(one.path ? `${name}.${one.path}` : name);
    fitted.push([name, one]);
  }
  return fitted;
}
