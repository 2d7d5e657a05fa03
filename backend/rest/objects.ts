import {fail} from '../errors';

/** Converts the service's notation for `JSON.parse`: a pointer to its id, a date to its ISO text. */
export function plainValue(_key: string, value: any) {
  if (value?.__type === 'Pointer') return value.objectId;
  if (value?.__type === 'Date') return value.iso;
  return value;
}

export const pointer = (className: string, objectId: string) => ({__type: 'Pointer', className, objectId});

type Fields = Record<string, any>;
type Test = (value: any, wanted: any) => boolean;

const equals: Test = (value, wanted) => (Array.isArray(value) ? value.includes(wanted) : value === wanted);

const BAD_QUERY = 102;
const list = (value: unknown): any[] => (Array.isArray(value) ? value : fail(BAD_QUERY));

const TESTS: Record<string, Test> = {
  $ne: (value, wanted) => !equals(value, wanted),
  $in: (value, wanted) => list(wanted).some(one => equals(value, one)),
  $nin: (value, wanted) => !list(wanted).some(one => equals(value, one)),
  $all: (value, wanted) => list(wanted).every(one => equals(value, one)),
  $exists: (value, wanted) => (value !== undefined) === wanted,
  $gt: (value, wanted) => value > wanted,
  $gte: (value, wanted) => value >= wanted,
  $lt: (value, wanted) => value < wanted,
  $lte: (value, wanted) => value <= wanted,
};

const isOperators = (condition: any) =>
  condition && typeof condition === 'object' && Object.keys(condition).some(key => key.startsWith('$'));

const isPlain = (value: unknown): value is Fields =>
  typeof value === 'object' && value !== null && !Array.isArray(value);

/** Returns the `where` of a query; refuses a malformed one. */
export function parseWhere(where: unknown = {}): Fields {
  if (!isPlain(where)) return fail(BAD_QUERY);
  for (const name of ['$or', '$and']) if (name in where) list(where[name]).forEach(parseWhere);
  return where;
}

export const fulfils = (row: Fields, where: Fields): boolean =>
  Object.entries(where).every(([field, condition]) => {
    if (field === '$or') return condition.some((one: Fields) => fulfils(row, one));
    if (field === '$and') return condition.every((one: Fields) => fulfils(row, one));
    if (!isOperators(condition)) return equals(row[field], condition);
    return Object.entries(condition).every(([name, wanted]) => (TESTS[name] ?? unknown(name))(row[field], wanted));
  });

const unknown = (operator: string) => fail(BAD_QUERY, `Unknown operator ${operator}`);

export const fieldsInWhere = (where: Fields): string[] =>
  Object.entries(where).flatMap(([field, condition]) =>
    field === '$or' || field === '$and' ? condition.flatMap(fieldsInWhere) : field,
  );

/** Sorts by the fields in `order`, which are separated by commas. A "-" before a field means descending. */
export function sortRows<T extends Fields>(rows: T[], order?: string): T[] {
  const keys = (order ?? '').split(',').filter(Boolean);
  return [...rows].sort((a, b) => {
    for (const key of keys) {
      const [field, sign] = key.startsWith('-') ? [key.slice(1), -1] : [key, 1];
      if (a[field] !== b[field]) return a[field] > b[field] ? sign : -sign;
    }
    return 0;
  });
}
