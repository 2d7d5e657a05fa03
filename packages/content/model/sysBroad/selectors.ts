import {List} from 'immutable';
import type {RootState} from '@/packages/common/state';
import type {SysBroad} from '../records/sysBroad';

export const SYS_BROAD_REDUCER_KEY = 'sysBroad';

const NO_IDS = List<string>();

export const getMsgIds = (state: RootState): List<string> => state[SYS_BROAD_REDUCER_KEY]?.msgList ?? NO_IDS;

export const getMsgById = (state: RootState, id: string): SysBroad | undefined =>
  state[SYS_BROAD_REDUCER_KEY]?.msgById.get(id);
