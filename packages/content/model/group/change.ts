import {fromJS, isRecord, List, Map} from 'immutable';
import {type FieldValues, setFields} from '../feed/changes';
import {fieldsOf} from '../records/feed/fields';
import {Group} from '../records/group/Group';
import type {GroupState} from '../records/group/GroupState';
import {type Fields, isObject} from '../records/group/parsing';

export const objectOrEmpty = <T extends object = Fields>(value: T | undefined): T =>
  isObject(value) ? value : ({} as T);

/**
 * Returns the fields that an update changes. An undefined value resets its field if the update is a record, and changes
 * nothing if the update is a plain object.
 */
export function changedFields<F extends object>(info: FieldValues<NoInfer<F>>, props: F): Partial<F> {
  const fields: Fields = fieldsOf(info, props);
  for (const [key, value] of Object.entries(fields)) {
    const initial = (props as Fields)[key];
    if (value === undefined && !isRecord(info)) delete fields[key];
    else if (List.isList(initial)) fields[key] = value && List(value).map(item => fromJS(item));
    else if (Map.isMap(initial)) fields[key] = Map.isMap(value) ? value : isObject(value) ? fromJS(value) : undefined;
  }
  return fields as Partial<F>;
}

export const mergeRecord = <F extends object, R extends F>(record: R, info: FieldValues<NoInfer<F>>, props: F): R =>
  setFields<F>(record, changedFields(info, props)) as R;

/** Changes a group. If it isn't stored, it is created as an empty record. */
export const changeGroup = (state: GroupState, groupId: string | undefined, change: (group: Group) => Group) =>
  groupId
    ? state.update('groupById', groups => groups.set(groupId, change(groups.get(groupId) ?? new Group())))
    : state;
