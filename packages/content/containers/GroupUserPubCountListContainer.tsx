import {Container, type ContainerProps, type ContainerSpec, type ProvidedProps} from '@/packages/common/Container';
import {memoized} from '@/packages/common/memoized';
import type {ActionParams} from '@/packages/common/params';
import * as GroupActions from '../actions/groupActions';
import {getGroupPublishCountUserList} from '../model/group/selectors/members';
import {itemsOf} from '../model/utils/listHelpers';
import {userWithDetail} from './groupPeople';

export interface GroupUserPubCountListProps {
  groupId?: string;
  period?: string;
}

const authors = memoized((state, groupId: string, period: string) =>
  itemsOf<{id: string; count: number}>(
    getGroupPublishCountUserList(state, {groupId, period}).get('userIdAndCounts'),
  ).map(({id, count}) => ({...userWithDetail(state, id), pubCount: count})),
);

const pubCounts = {
  props: (state, {groupId = '', period = 'All'}) => ({
    totalCnt: getGroupPublishCountUserList(state, {groupId, period}).get('totalCnt') as number | undefined,
    datas: authors(state, groupId, period),
  }),
  injectedProps: 'none',
  injectedActions: 'none',
  actions: GroupActions,
  methods: (dispatch, own) => ({
    fetchDatas: (params: ActionParams<{period?: string}> = {}) =>
      dispatch(GroupActions.fetchGroupPublishUserList({groupId: own().groupId || '', ...params})),
  }),
} satisfies ContainerSpec<GroupUserPubCountListProps>;
export type GroupUserPubCountListProvidedProps = ProvidedProps<typeof pubCounts>;

/** Provides the authors of a group, each with the number of articles published there. */
export const GroupUserPubCountListContainer = <View,>(
  own: GroupUserPubCountListProps & ContainerProps<View, typeof pubCounts>,
) => <Container spec={pubCounts} {...own} />;
