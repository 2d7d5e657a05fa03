import type {Context} from '../context';
import type {ClassName, Row} from '../database';
import {fail} from '../errors';
import type {ClassWrites} from '../validation/requestTypes';
import {validateRequest} from '../validation/validateRequest';
import {type DirectClass, directClasses} from './directClasses';
import {fieldsInWhere, fulfils, inOrder, parseWhere, pointer} from './objects';
import type {Call, ServiceRoutes} from './routes';

type Fields = Record<string, any>;
const LIMIT = 100;
const ALWAYS = ['objectId', 'createdAt', 'updatedAt'];

export const classRoutes = {
  'GET /classes/:className'(call) {
    const {query} = call;
    const {className, access} = accessTo(call);
    const where = parseWhere(query.where);
    validateQuery(access, where, query.order);
    const found = inOrder(rowsWith(call, className, where), query.order);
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

function accessTo({params}: Call): {className: ClassName; access: DirectClass} {
  const className = params.className as ClassName;
  const access = Object.hasOwn(directClasses, className) ? directClasses[className] : undefined;
  return {className, access: (access as DirectClass | undefined) ?? fail(403)};
}

/**
 * Allows queries by a private field only with its whole value: ranges and sorting would reveal the value step by step.
 * If a class has no public fields, a query must contain the value of a private field.
 */
function validateQuery({queryFields, exactQueryFields = []}: DirectClass, where: Fields, order = '') {
  const privateFields = exactQueryFields.filter(field => typeof where[field] === 'string');
  // a query with a private value may contain no other fields: they would reveal more about the row that it finds
  const allowedFields = privateFields.length ? privateFields : queryFields;
  const isAllowed = allowedFields.length > 0 && fieldsInWhere(where).every(field => allowedFields.includes(field));
  const isSortAllowed = order
    .split(',')
    .every((field: string) => !field || queryFields.includes(field.replace('-', '')));
  if (!isAllowed || !isSortAllowed) fail(403);
}

function rowsWith(context: Context, className: ClassName, where: Fields): Row<ClassName>[] {
  const {db} = context;
  const {objectId} = where;
  const all = (directClasses[className] as DirectClass).rows?.(context);
  const candidates = all ?? (typeof objectId === 'string' ? db.find(className, {objectId}) : db.find(className));
  return candidates.filter(row => fulfils(row, where));
}

function visibleFields(
  context: Context,
  className: ClassName,
  row: Row<ClassName>,
  include = '',
  where: Fields = {},
): Fields {
  const access = directClasses[className] as DirectClass;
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

const includedObject = (context: Context, className: ClassName, id: string) => ({
  ...visibleFields(context, className, context.db.getOrThrow(className, id)),
  __type: 'Object',
  className,
});

const selectFields = (keys: string | undefined, fields: Fields): Fields => {
  const wanted = keys ? [...ALWAYS, ...keys.split(',')] : undefined;
  return wanted ? Object.fromEntries(Object.entries(fields).filter(([name]) => wanted.includes(name))) : fields;
};

/** Refuses fields that clients may not write, instead of dropping them: the client would take them as saved. */
function writableFields(className: ClassName, body: Fields): Fields {
  const fields: Fields = validateRequest(className as keyof ClassWrites, body);
  return Object.keys(body).every(name => name in fields || body[name] === null) ? fields : fail(403);
}
