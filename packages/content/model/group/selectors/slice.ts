import {List} from 'immutable';
import type {RootState} from '@/packages/common/state';
import {GroupState} from '../../records/group/GroupState';
import {GROUP_REDUCER_KEY} from '../key';

const EMPTY = new GroupState();

export const NO_IDS = List<string>();

export const groupSlice = (state: RootState): GroupState => state[GROUP_REDUCER_KEY] ?? EMPTY;
