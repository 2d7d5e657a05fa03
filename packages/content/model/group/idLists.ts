import {fromJS, List, OrderedSet} from 'immutable';
import type {Handlers} from '@/packages/common/actions';
import type {GroupState} from '../records/group/GroupState';
import {itemsOf} from '../utils/listHelpers';

type Entries = OrderedSet<unknown>;
type GroupIds = readonly unknown[];

/** Some lists contain objects with a `groupId` instead of ids. `fromJS` makes the set compare these by content. */
const entriesOf = (values: GroupIds): Entries => OrderedSet(itemsOf(values).map(value => fromJS(value)));

/** Changes the list at a path in the slice. A path that doesn't begin with a field of the slice changes nothing. */
function changeList(
  state: GroupState,
  path: (string | undefined)[],
  change: (entries: Entries) => Entries,
): GroupState {
  if (!state.has(path[0] as string)) return state;
  return state.updateIn(path, stored => {
    const list = List.isList(stored) ? stored : undefined;
    const next = change(OrderedSet(list ?? [])).toList();
    return list?.equals(next) ? list : next;
  });
}

export const groupIdListHandlers: Handlers<GroupState> = {
  SET_GROUP_ID_LIST: (state, {groupIds, listPropName, middlePath = []}) =>
    changeList(state, [listPropName, ...middlePath], () => entriesOf(groupIds)),

  ADD_INTO_GROUP_ID_LIST: (state, {groupIds, listPropName, middlePath = [], pagingMode}) =>
    changeList(state, [listPropName, ...middlePath], entries =>
      pagingMode === 'pageLoad' ? entriesOf(groupIds) : entries.union(entriesOf(groupIds)),
    ),

  DELETE_FROM_GROUP_ID_LIST: (state, {groupIds, listPropName, middlePath = []}) =>
    changeList(state, [listPropName, ...middlePath], entries => entries.subtract(entriesOf(groupIds))),

  ADD_USER_GROUP_LIST: (state, {userId, groupIds, groupType}) =>
    changeList(state, ['userGroupRelation', 'user', userId, groupType], entries => entries.union(entriesOf(groupIds))),
};
