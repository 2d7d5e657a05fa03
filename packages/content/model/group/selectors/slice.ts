import {List} from 'immutable';
import type {RootState} from '@/packages/common/state';
import {GroupState} from '../../records/group/GroupState';
import {GROUP_REDUCER_KEY} from '../key';

const EMPTY = new GroupState();

export const NO_IDS = List<string>();

export const slice = (state: RootState): GroupState => state[GROUP_REDUCER_KEY] ?? EMPTY;

/** What the views of groups, members and feeds are made of. */
export const sources = (state: RootState): unknown[] => {
  const {groupById, groupMembById, groupUserPenNames} = slice(state);
  return [groupById, groupMembById, groupUserPenNames, state.feed, state.user];
};
