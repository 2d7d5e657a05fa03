import type {Context} from '../context';
import type {Row, TableName} from '../database';
import {fail} from '../errors';
import type {DirectWrites} from '../validation/requestTypes';
import {validateRequest} from '../validation/validateRequest';
import {type DirectAccess, directAccess} from './directAccess';
import {fieldsInWhere, fulfils, parseWhere, pointer, sortRows} from './objects';
import type {Call, ServiceRoutes} from './routes';

type Fields = Record<string, any>;
const LIMIT = 100;
const ALWAYS = ['objectId', 'createdAt', 'updatedAt'];

export const objectRoutes = {
  'GET /classes/:className'(call) {
    const {query} = call;
    const {className, access} = accessTo(call);
    const where = parseWhere(query.where);
    validateQuery(access, where, query.order);
    const found = sortRows(rowsWith(call, className, where), query.order);
    const skip = Number(query.skip ?? 0);
    const page = found.slice(skip, skip + Number(query.limit ?? LIMIT));
    const results = page.map(row =>
      selectFields(query.keys, visibleFields(call, className, row, query.include, where)),
    );
    return query.count ? {results, count: found.length} : {results};
  },

  // Ignores `keys`: to read a single object, the client library sends the names of its own options as `keys`.
  'GET /classes/:className/:id'(call) {
    const {className} = accessTo(call);
    return visibleFields(call, className, call.db.getOrThrow(className, call.params.id), call.query.include);
  },

  'POST /classes/:className'(call) {
    const {className, access} = accessTo(call);
    const {objectId, createdAt} = access.create?.(call, writableFields(className, call.body)) ?? fail(403);
    return {objectId, createdAt};
  },

  'PUT /classes/:className/:id'(call) {
    const {className, access} = accessTo(call);
    const row = call.db.getOrThrow(className, call.params.id);
    const {objectId, updatedAt} = access.save?.(call, row, writableFields(className, call.body)) ?? fail(403);
    return {objectId, updatedAt};
  },

  'DELETE /classes/:className/:id'(call) {
    const {className, access} = accessTo(call);
    if (!access.remove) fail(403);
    for (const id of call.params.id.split(',')) call.db.remove(className, id);
    return {};
  },
} satisfies ServiceRoutes;

function accessTo({params}: Call): {className: TableName; access: DirectAccess} {
  const className = params.className as TableName;
  const access = Object.hasOwn(directAccess, className) ? directAccess[className] : undefined;
  return {className, access: (access as DirectAccess | undefined) ?? fail(403)};
}

/**
 * Allows queries by a private field only with its whole value: ranges and sorting would reveal the value step by step.
 * If a class has no public fields, a query must contain the value of a private field.
 */
function validateQuery({queryFields, exactQueryFields = []}: DirectAccess, where: Fields, order = '') {
  const privateFields = exactQueryFields.filter(field => typeof where[field] === 'string');
  // a query with a private value may contain no other fields: they would reveal more about the row that it finds
  const allowedFields = privateFields.length ? privateFields : queryFields;
  const isAllowed = allowedFields.length > 0 && fieldsInWhere(where).every(field => allowedFields.includes(field));
  const isSortAllowed = order
    .split(',')
    .every((field: string) => !field || queryFields.includes(field.replace('-', '')));
  if (!isAllowed || !isSortAllowed) fail(403);
}

function rowsWith(context: Context, className: TableName, where: Fields): Row<TableName>[] {
  const {db} = context;
  const {objectId} = where;
  const all = (directAccess[className] as DirectAccess).rows?.(context);
  const candidates = all ?? (typeof objectId === 'string' ? db.find(className, {objectId}) : db.find(className));
  return candidates.filter(row => fulfils(row, where));
}

function visibleFields(
  context: Context,
  className: TableName,
  row: Row<TableName>,
  include = '',
  where: Fields = {},
): Fields {
  const access = directAccess[className] as DirectAccess;
  const fields: Fields = {createdAt: row.createdAt, updatedAt: row.updatedAt, ...access.show(context, row, where)};
  const included = include.split(',');
  for (const [field, target] of Object.entries(access.pointers ?? {})) {
    const point = ({objectId}: {objectId: string}) =>
      included.includes(field) ? includedObject(context, target, objectId) : pointer(target, objectId);
    const value = fields[field];
    if (value) fields[field] = Array.isArray(value) ? value.map(point) : point(value);
  }
  return fields;
}

const includedObject = (context: Context, className: TableName, id: string) => ({
  ...visibleFields(context, className, context.db.getOrThrow(className, id)),
  __type: 'Object',
  className,
});

const selectFields = (keys: string | undefined, fields: Fields): Fields => {
  const wanted = keys ? [...ALWAYS, ...keys.split(',')] : undefined;
  return wanted ? Object.fromEntries(Object.entries(fields).filter(([name]) => wanted.includes(name))) : fields;
};

/** Refuses fields that clients may not write, instead of dropping them: the client would take them as saved. */
function writableFields(className: TableName, body: Fields): Fields {
  const fields: Fields = validateRequest(className as keyof DirectWrites, body);
  return Object.keys(body).every(name => name in fields || body[name] === null) ? fields : fail(403);
}
