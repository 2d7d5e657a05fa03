import type {Context} from '../context';
import type {ClassName, Row} from '../database';
import {fail} from '../errors';
import type {ClassWrites} from '../validation/requestTypes';
import {validateRequest} from '../validation/validateRequest';
import {type DirectClass, directClasses} from './directClasses';
import {conditions, fieldsIn, fulfils, inOrder, pointer} from './objects';
import type {Call, ServiceRoutes} from './routes';

type Fields = Record<string, any>;
const LIMIT = 100;
const ALWAYS = ['objectId', 'createdAt', 'updatedAt'];

export const classRoutes = {
  'GET /classes/:className'(call) {
    const {query} = call;
    const {className, access} = accessTo(call);
    const where = conditions(query.where);
    validateQuery(access, where, query.order);
    const found = inOrder(rowsWith(call, className, where), query.order);
    const skip = Number(query.skip ?? 0);
    const page = found.slice(skip, skip + Number(query.limit ?? LIMIT));
    const results = page.map(row => only(query.keys, shown(call, className, row, query.include, where)));
    return query.count ? {results, count: found.length} : {results};
  },

  // Ignores `keys`, in which the client library sends the names of its own options here.
  'GET /classes/:className/:id'(call) {
    const {className} = accessTo(call);
    return shown(call, className, call.db.getOrThrow(className, call.params.id), call.query.include);
  },

  'POST /classes/:className'(call) {
    const {className, access} = accessTo(call);
    const {objectId, createdAt} = access.create?.(call, changes(className, call.body)) ?? fail(403);
    return {objectId, createdAt};
  },

  'PUT /classes/:className/:id'(call) {
    const {className, access} = accessTo(call);
    const row = call.db.getOrThrow(className, call.params.id);
    const {objectId, updatedAt} = access.save?.(call, row, changes(className, call.body)) ?? fail(403);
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
 * Private fields can only be searched by their whole value: ranges and sorting would reveal them step by step. Without
 * public fields, a search needs such a value.
 */
function validateQuery({asked, exact = []}: DirectClass, where: Fields, order = '') {
  const known = exact.filter(field => typeof where[field] === 'string');
  // together with a private value, other fields would reveal more of the same row
  const open = known.length ? known : asked;
  const allowed = open.length > 0 && fieldsIn(where).every(field => open.includes(field));
  const ordered = order.split(',').every((field: string) => !field || asked.includes(field.replace('-', '')));
  if (!allowed || !ordered) fail(403);
}

function rowsWith(context: Context, className: ClassName, where: Fields): Row<ClassName>[] {
  const {db} = context;
  const {objectId} = where;
  const all = (directClasses[className] as DirectClass).rows?.(context);
  const candidates = all ?? (typeof objectId === 'string' ? db.find(className, {objectId}) : db.find(className));
  return candidates.filter(row => fulfils(row, where));
}

function shown(context: Context, className: ClassName, row: Row<ClassName>, include = '', where: Fields = {}): Fields {
  const access = directClasses[className] as DirectClass;
  const fields: Fields = {createdAt: row.createdAt, updatedAt: row.updatedAt, ...access.show(context, row, where)};
  const included = include.split(',');
  for (const [field, target] of Object.entries(access.pointers ?? {})) {
    const point = ({objectId}: {objectId: string}) =>
      included.includes(field) ? whole(context, target, objectId) : pointer(target, objectId);
    const value = fields[field];
    if (value) fields[field] = Array.isArray(value) ? value.map(point) : point(value);
  }
  return fields;
}

const whole = (context: Context, className: ClassName, id: string) => ({
  ...shown(context, className, context.db.getOrThrow(className, id)),
  __type: 'Object',
  className,
});

const only = (keys: string | undefined, fields: Fields): Fields => {
  const wanted = keys ? [...ALWAYS, ...keys.split(',')] : undefined;
  return wanted ? Object.fromEntries(Object.entries(fields).filter(([name]) => wanted.includes(name))) : fields;
};

/** Refuses fields that clients may not write, instead of dropping them: the client would take them as saved. */
function changes(className: ClassName, body: Fields): Fields {
  const fields: Fields = validateRequest(className as keyof ClassWrites, body);
  return Object.keys(body).every(name => name in fields || body[name] === null) ? fields : fail(403);
}
