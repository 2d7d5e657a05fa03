import {fromJS} from 'immutable';
import {savedRecord} from '@/packages/common/fields';
import type {PersistTransform} from '@/packages/common/persist';
import {plain} from '@/packages/common/plain';
import {anything, array, dictionary, object, optional, parse, text, textOrEmpty} from '@/packages/common/schemas';
import {Group, type GroupFields, GroupRecordProps} from '../records/group/Group';
import type {GroupState, PlateCategory} from '../records/group/GroupState';
import {type Fields, isObject} from '../records/group/parsing';
import {mergeRecord} from './change';
import {GROUP_REDUCER_KEY} from './key';

interface SavedGroups {
  groupById?: {[groupId: string]: Partial<GroupFields>};
  plateList?: {[plateType: string]: {activated?: Fields; expired?: Fields}};
}

/** Without this limit, the saved data would grow with each group that is loaded. */
const MOST_GROUPS = 300;

export interface GroupPersistOptions {
  inbound?: PersistTransform<GroupState>['save'];
  outbound?: PersistTransform['restore'];
  config?: {whitelist: string};
}

/** Saves the plates and the groups that were loaded last. */
export const groupTransformer = ({
  inbound = savedGroups,
  outbound = readGroups,
  config = {whitelist: GROUP_REDUCER_KEY},
}: GroupPersistOptions = {}): PersistTransform<GroupState> => ({
  key: config.whitelist,
  save: inbound,
  restore: outbound,
});

const row = object<{groupId: string; plateName?: string}>({groupId: textOrEmpty, plateName: text});
const category = object<PlateCategory>({name: text, datas: optional(array(row))});
const plates = dictionary(dictionary(dictionary(category)));

/** Reads each group separately, so that a damaged one doesn't affect the others. */
function readGroups(saved: unknown): SavedGroups {
  const {groupById, plateList} = parse(dictionary(anything), saved);
  const groups = Object.entries(parse(dictionary(savedRecord(GroupRecordProps)), groupById));
  return {
    groupById: Object.fromEntries(groups.map(([id, group]) => [id, {...group, id}])),
    plateList: parse(plates, plateList),
  };
}

const savedGroups = ({groupById, plateList}: GroupState): SavedGroups => ({
  groupById: Object.fromEntries(
    groupById
      .toArray()
      .filter(([, {id}]) => id)
      .slice(-MOST_GROUPS)
      .map(([id, group]) => [id, plain(group)]),
  ),
  plateList: plain(plateList),
});

const entriesOf = <T>(saved: {[key: string]: T} | undefined): [string, T][] => {
  if (saved === undefined) return [];
  const entries = isObject(saved) ? Object.entries(saved) : [];
  if (!isObject(saved) || entries.some(([, entry]) => !isObject(entry))) throw new TypeError('damaged groups');
  return entries;
};

/** Restores the saved groups and plates. Damaged data are logged, and nothing after them is restored. */
export function restoreGroups(state: GroupState, saved: SavedGroups | undefined): GroupState {
  let restored = state;
  try {
    const groups = entriesOf(saved?.groupById);
    restored = restored.update('groupById', stored =>
      stored.withMutations(next => {
        for (const [id, group] of groups)
          next.set(id, mergeRecord(next.get(id) ?? new Group(), group, GroupRecordProps));
      }),
    );
    for (const [plateType, states] of entriesOf(saved?.plateList)) {
      for (const [name, plates] of entriesOf(states as {[name: string]: Fields})) {
        restored = restored.setIn(['plateList', plateType, name], fromJS(plates));
      }
    }
  } catch (error) {
    console.error('onRehydrate error:', error);
  }
  return restored;
}
