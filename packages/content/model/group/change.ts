import {fromJS, is, isRecord, List, Map} from 'immutable';
import {fieldsOf} from '../records/feed/fields';
import {Group} from '../records/group/Group';
import type {GroupState} from '../records/group/GroupState';
import {type Fields, isObject} from '../records/group/parsing';

/** The objects of a payload's list, whatever an answer held in its place. */
export function itemsOf<T = any>(values: readonly T[] | undefined): NonNullable<T>[] {
  const items: unknown = List.isList(values) ? values.toArray() : values;
  return Array.isArray(items) ? items.filter(item => item !== undefined && item !== null) : [];
}

export const objectOf = (value: unknown): Fields => (isObject(value) ? value : {});

const isSame = (one: unknown, other: unknown) =>
  is(one, other) || (isObject(one) && isObject(other) && is(fromJS(one), fromJS(other)));

/** What an info changes: a record brings all its fields, defaults included, a plain object only those with a value. */
export function carriedFields<F extends object>(info: unknown, props: F): Partial<F> {
  const fields: Fields = fieldsOf(info, props);
  for (const [key, value] of Object.entries(fields)) {
    const initial = (props as Fields)[key];
    if (value === undefined && !isRecord(info)) delete fields[key];
    else if (List.isList(initial)) fields[key] = value && List(value).map(item => fromJS(item));
    else if (Map.isMap(initial)) fields[key] = Map.isMap(value) ? value : isObject(value) ? fromJS(value) : undefined;
  }
  return fields as Partial<F>;
}

/** A record with these fields; the same one when they change nothing. */
export function withFields<R extends object>(record: R, fields: object): R {
  const held: any = record;
  const changes = Object.entries(fields).filter(([key, value]) => !isSame(held.get(key), value));
  return changes.length ? held.merge(changes) : held;
}

export const merged = <R extends object>(record: R, info: unknown, props: object): R =>
  withFields(record, carriedFields(info, props));

/** Changes a group; one that isn't stored begins as an empty record. */
export const changeGroup = (state: GroupState, groupId: string | undefined, change: (group: Group) => Group) =>
  groupId
    ? state.update('groupById', groups => groups.set(groupId, change(groups.get(groupId) ?? new Group())))
    : state;
