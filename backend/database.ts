import {fail} from './errors';
import {newId} from './ids';

/**
 * The fields of each stored class. Modules declare their classes beside their own code:
 * `declare module '../database' { interface Tables { Feed: {title: string; creator: string} } }`.
 * A pointer to another object is stored as its id, a time as ISO text.
 */
export interface Tables {}

export type TableName = keyof Tables & string;

export interface Stored {
  objectId: string;
  createdAt: string;
  updatedAt: string;
}

/** Immutable: `update` returns a new row, and a row that was read before keeps its values. */
export type Row<C extends TableName> = Readonly<Tables[C] & Stored>;

type Match<C extends TableName> = Partial<Row<C>> | ((row: Row<C>) => boolean);

export interface Database {
  get<C extends TableName>(className: C, id: string | undefined): Row<C> | undefined;
  /** Like `get`; refuses the request when the object is missing. */
  getOrThrow<C extends TableName>(className: C, id: string | undefined, sentence?: string): Row<C>;
  /** The objects with these ids, in the same order, without missing ones. */
  getAll<C extends TableName>(className: C, ids: readonly (string | undefined)[]): Row<C>[];
  /** Rows with these values, or for which the function returns true. Values are indexed: fast in large classes, too. */
  find<C extends TableName>(className: C, match?: Match<C>): Row<C>[];
  first<C extends TableName>(className: C, match: Match<C>): Row<C> | undefined;
  count<C extends TableName>(className: C, match?: Match<C>): number;
  create<C extends TableName>(className: C, fields: Tables[C] & Partial<Stored>): Row<C>;
  /** A field given as undefined is removed. */
  update<C extends TableName>(className: C, id: string, fields: Partial<Tables[C]>): Row<C>;
  remove(className: TableName, id: string): void;
  removeAll<C extends TableName>(className: C, match: Match<C>): void;
  dump(): Dump;
  load(data: Dump): void;
  onChange(listener: () => void): void;
}

export type Dump = Record<string, AnyRow[]>;
type AnyRow = Stored & Record<string, unknown>;

interface Table {
  rows: Map<string, AnyRow>;
  /** One index for each field that was searched: the ids of the rows by value. */
  indexes: Map<string, Index>;
}

type Index = Map<unknown, Set<string>>;

export function createDatabase(): Database {
  const tables = new Map<string, Table>();
  const listeners: (() => void)[] = [];
  const changed = () => listeners.forEach(listener => void listener());
  const now = createClock();

  function tableOf(className: string): Table {
    const table = tables.get(className) ?? {rows: new Map(), indexes: new Map()};
    tables.set(className, table);
    return table;
  }

  function find(className: string, match?: object | ((row: any) => boolean)): AnyRow[] {
    const table = tableOf(className);
    if (typeof match === 'function') return [...table.rows.values()].filter(match as (row: AnyRow) => boolean);
    const [first, ...others] = Object.entries(match ?? {});
    if (!first) return [...table.rows.values()];
    let found = [...(indexFor(table, first[0]).get(first[1]) ?? [])].map(id => table.rows.get(id)!);
    for (const [field, value] of others) found = found.filter(row => value !== undefined && row[field] === value);
    return found;
  }

  function insert(className: string, row: AnyRow): AnyRow {
    const table = tableOf(className);
    table.rows.set(row.objectId, row);
    for (const [field, index] of table.indexes) addTo(index, row[field], row.objectId);
    return row;
  }

  const database = {
    get: (className: string, id?: string) => (id ? tableOf(className).rows.get(id) : undefined),
    getOrThrow: (className: string, id?: string, sentence?: string) =>
      database.get(className, id) ?? fail(101, sentence),
    getAll: (className: string, ids: (string | undefined)[]) => ids.flatMap(id => database.get(className, id) ?? []),
    find,
    first: (className: string, match: object) => find(className, match)[0],
    count: (className: string, match?: object) => find(className, match).length,

    create(className: string, fields: Partial<AnyRow>) {
      const createdAt = fields.createdAt ?? now();
      const row = insert(className, {objectId: newId(), updatedAt: createdAt, ...fields, createdAt});
      changed();
      return row;
    },

    update(className: string, id: string, fields: object) {
      const before = database.getOrThrow(className, id);
      const {rows, indexes} = tableOf(className);
      const changes = Object.entries({...fields, updatedAt: now()}).filter(([field, value]) => before[field] !== value);
      const row = {...before, ...Object.fromEntries(changes)};
      for (const [field, value] of changes) {
        if (value === undefined) delete row[field];
        const index = indexes.get(field);
        index?.get(before[field])?.delete(id);
        if (index) addTo(index, value, id);
      }
      rows.set(id, row);
      changed();
      return row;
    },

    remove(className: string, id: string) {
      const table = tableOf(className);
      const row = table.rows.get(id);
      if (!row) return;
      table.rows.delete(id);
      for (const [field, index] of table.indexes) index.get(row[field])?.delete(id);
      changed();
    },

    removeAll(className: string, match: object) {
      for (const {objectId} of find(className, match)) database.remove(className, objectId);
    },

    dump: () => Object.fromEntries([...tables].map(([className, {rows}]) => [className, [...rows.values()]])),

    load(data: Dump) {
      tables.clear();
      for (const [className, rows] of Object.entries(data)) for (const row of rows) insert(className, row);
      changed();
    },

    onChange: (listener: () => void) => void listeners.push(listener),
  };
  return database as unknown as Database;
}

function indexFor({rows, indexes}: Table, field: string) {
  const existing = indexes.get(field);
  if (existing) return existing;
  const index: Index = new Map();
  for (const row of rows.values()) addTo(index, row[field], row.objectId);
  indexes.set(field, index);
  return index;
}

/** Rows without the field aren't indexed: `find` matches no undefined values. */
function addTo(index: Index, value: unknown, id: string) {
  if (value === undefined) return;
  const ids = index.get(value);
  if (ids) ids.add(id);
  else index.set(value, new Set([id]));
}

/**
 * The returned function gives a later time with each call, even within one millisecond, so that "newest first" is
 * unambiguous.
 */
function createClock() {
  let last = 0;
  return () => {
    last = Math.max(Date.now(), last + 1);
    return new Date(last).toISOString();
  };
}
