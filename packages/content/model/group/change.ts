import {fromJS, isRecord, List, Map} from 'immutable';
import {type Naming, setFields} from '../feed/changes';
import {fieldsOf} from '../records/feed/fields';
import {Group} from '../records/group/Group';
import type {GroupState} from '../records/group/GroupState';
import {type Fields, isObject} from '../records/group/parsing';

export const objectOf = <T extends object = Fields>(value: T | undefined): T => (isObject(value) ? value : ({} as T));

/** What an info changes: a record brings all its fields, defaults included, a plain object only those with a value. */
export function carriedFields<F extends object>(info: Naming<NoInfer<F>>, props: F): Partial<F> {
  const fields: Fields = fieldsOf(info, props);
  for (const [key, value] of Object.entries(fields)) {
    const initial = (props as Fields)[key];
    if (value === undefined && !isRecord(info)) delete fields[key];
    else if (List.isList(initial)) fields[key] = value && List(value).map(item => fromJS(item));
    else if (Map.isMap(initial)) fields[key] = Map.isMap(value) ? value : isObject(value) ? fromJS(value) : undefined;
  }
  return fields as Partial<F>;
}

export const merged = <F extends object, R extends F>(record: R, info: Naming<NoInfer<F>>, props: F): R =>
  setFields<F>(record, carriedFields(info, props)) as R;

/** Changes a group; one that isn't stored begins as an empty record. */
export const changeGroup = (state: GroupState, groupId: string | undefined, change: (group: Group) => Group) =>
  groupId
    ? state.update('groupById', groups => groups.set(groupId, change(groups.get(groupId) ?? new Group())))
    : state;
