import '../actionTypes/lists';
import {createReducer} from '@/packages/common/actions';
import {SysBroad, SysBroadState} from '../records/sysBroad';
import {processList, withoutValues} from '../utils/listHelpers';

declare module '@/packages/common/state' {
  interface RootState {
    sysBroad: SysBroadState;
  }
}

const add = (state: SysBroadState, broadcast: SysBroad | undefined): SysBroadState => {
  const id = broadcast?.msgId;
  if (!id) return state;
  return state
    .update('msgById', stored => stored.set(id, stored.get(id, new SysBroad()).merge(broadcast)))
    .update('msgList', list => processList(list, id));
};

export const sysBroadReducer = createReducer<SysBroadState>(() => new SysBroadState(), {
  ADD_SYS_BROAD: add,
  ADD_SYS_BROAD_LIST: (state, broadcasts) => (Array.isArray(broadcasts) ? broadcasts.reduce(add, state) : state),
  DEL_SYS_BROAD: (state, msgId) => state.update('msgList', list => withoutValues(list, [msgId])),
});
sysBroadReducer.ownership = {shared: true};
