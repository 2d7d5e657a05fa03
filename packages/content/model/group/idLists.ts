import {fromJS, List, OrderedSet} from 'immutable';
import type {Handlers} from '@/packages/common/actions';
import type {GroupState} from '../records/group/GroupState';
import {itemsOf} from '../utils/listHelpers';

type Entries = OrderedSet<unknown>;
type GroupIds = readonly unknown[];

/** Some lists contain rows with a `groupId` instead of ids. As immutable maps these are compared by content. */
const entriesOf = (values: GroupIds): Entries => OrderedSet(itemsOf(values).map(value => fromJS(value)));

/** Changes the list at a path in the slice. A path that doesn't begin with a field of the slice changes nothing. */
function changeList(state: GroupState, path: (string | undefined)[], change: (held: Entries) => Entries): GroupState {
  if (!state.has(path[0] as string)) return state;
  return state.updateIn(path, stored => {
    const held = List.isList(stored) ? stored : undefined;
    const next = change(OrderedSet(held ?? [])).toList();
    return held?.equals(next) ? held : next;
  });
}

export const groupIdListHandlers: Handlers<GroupState> = {
  SET_GROUP_ID_LIST: (state, {groupIds, listPropName, middlePath = []}) =>
    changeList(state, [listPropName, ...middlePath], () => entriesOf(groupIds)),

  ADD_INTO_GROUP_ID_LIST: (state, {groupIds, listPropName, middlePath = [], pagingMode}) =>
    changeList(state, [listPropName, ...middlePath], held =>
      pagingMode === 'pageLoad' ? entriesOf(groupIds) : held.union(entriesOf(groupIds)),
    ),

  DELETE_FROM_GROUP_ID_LIST: (state, {groupIds, listPropName, middlePath = []}) =>
    changeList(state, [listPropName, ...middlePath], held => held.subtract(entriesOf(groupIds))),

  ADD_USER_GROUP_LIST: (state, {userId, groupIds, groupType}) =>
    changeList(state, ['userGroupRelation', 'user', userId, groupType], held => held.union(entriesOf(groupIds))),
};
