/** A type as data, against which `fitToShape` checks values. */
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

/** Returned for a value of another type; `path` names the wrong part. */
export class ShapeMismatch {
  constructor(readonly path = '') {}
}

/**
 * In characters. The limit keeps users from flooding the pages of others. Only fields named `content` may contain whole
 * articles.
 */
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

/** Returns the value with only the fields that the shape names, or a `ShapeMismatch`. */
export function fitToShape(shape: Shape, value: unknown, name = ''): unknown {
  if (typeof shape === 'string') return SIMPLE[shape](value, name) ? value : new ShapeMismatch();
  if ('is' in shape) return shape.is.includes(value) ? value : new ShapeMismatch();
  if ('oneOf' in shape) {
    const fitting = shape.oneOf.map(one => fitToShape(one, value)).filter(one => !(one instanceof ShapeMismatch));
    if (!fitting.length) return new ShapeMismatch();
    // an object can match several members of a union, each of which keeps only its own fields
    return isObject(value) ? Object.assign({}, ...fitting) : fitting[0];
  }
  if ('fields' in shape) return isObject(value) ? fitFields(shape, value) : new ShapeMismatch();
  if (!Array.isArray(value) || ('tuple' in shape && value.length !== shape.tuple.length)) return new ShapeMismatch();
  const parts = fitParts(
    value.map((one, index) => [`${index}`, 'list' in shape ? shape.list : shape.tuple[index], one]),
  );
  return parts instanceof ShapeMismatch ? parts : parts.map(([, one]) => one);
}

/** An optional field that is sent as null counts as missing. */
function fitFields({fields, optional, others}: Extract<Shape, {fields: object}>, value: {[name: string]: unknown}) {
  const named = Object.keys(fields).filter(name => value[name] != null || !optional.includes(name));
  const free = others ? Object.keys(value).filter(name => !Object.hasOwn(fields, name)) : [];
  const parts = fitParts(
    [...named, ...free].map(name => [name, Object.hasOwn(fields, name) ? fields[name] : others!, value[name]]),
  );
  return parts instanceof ShapeMismatch ? parts : Object.fromEntries(parts);
}

function fitParts(
  parts: [name: string, shape: Shape, value: unknown][],
): [name: string, value: unknown][] | ShapeMismatch {
  const fitted: [string, unknown][] = [];
  for (const [name, shape, value] of parts) {
    const one = fitToShape(shape, value, name);
    if (one instanceof ShapeMismatch) return new ShapeMismatch(one.path ? `${name}.${one.path}` : name);
    fitted.push([name, one]);
  }
  return fitted;
}
