import {createReducer} from '@/packages/common/actions';
import '../actionTypes/group';
import '../actionTypes/shared';
import {GroupState} from '../records/group/GroupState';
import {plateAndActivityHandlers} from './activities';
import {applicationHandlers} from './applications';
import {groupHandlers} from './groups';
import {groupIdListHandlers} from './idLists';
import {GROUP_REDUCER_KEY} from './key';
import {memberHandlers} from './members';
import {restoreGroups} from './persistTransform';
import {schoolHandlers} from './schools';
import {groupOwnership} from './shared';
import {statusListHandlers} from './statusLists';

declare module '@/packages/common/state' {
  interface RootState {
    group: GroupState;
  }
}

export const groupReducer = createReducer<GroupState>(() => new GroupState(), {
  ...groupHandlers,
  ...memberHandlers,
  ...plateAndActivityHandlers,
  ...schoolHandlers,
  ...groupIdListHandlers,
  ...statusListHandlers,
  ...applicationHandlers,
  REHYDRATE: (state, restored) => restoreGroups(state, restored?.[GROUP_REDUCER_KEY]),
  WEXA_APP_RESET: () => new GroupState(),
});
groupReducer.ownership = groupOwnership;
