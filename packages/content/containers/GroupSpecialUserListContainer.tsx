import {Container, type ContainerProps, type ContainerSpec, type ProvidedProps} from '@/packages/common/Container';
import {memoized} from '@/packages/common/memoized';
import type {ActionParams} from '@/packages/common/params';
import {plain} from '@/packages/common/plain';
import * as GroupActions from '../actions/groupActions';
import {getGroupMemberById} from '../model/group/selectors/memberById';
import {
  getGroupSpecialUserContributeCnt,
  getGroupSpecialUserList,
  getGroupSpecialUserRankValue,
} from '../model/group/selectors/members';
import type {GroupMemberFields} from '../model/records/group/GroupMember';
import {type GroupRef, type MemberRow, userWithDetail} from './groupPeople';

export interface SpecialUserRow extends Omit<MemberRow, 'membInfo'> {
  /** The user's points of this month. Only for schools. */
  rankValue?: number;
  /** The user's membership, with the number of his contributions. Missing for schools. */
  member?: GroupMemberFields;
}

const specialUsers = memoized((state, groupId: string, groupType?: string): SpecialUserRow[] =>
  getGroupSpecialUserList(state, {groupId})
    .userIds.toArray()
    .map(userId => {
      const one = {groupId, userId};
      if (groupType === 'campus') {
        return {...userWithDetail(state, userId), rankValue: getGroupSpecialUserRankValue(state, one)};
      }
      const member = plain<GroupMemberFields>(getGroupMemberById(state, groupId, userId));
      const contributeCnt = getGroupSpecialUserContributeCnt(state, one);
      return {...userWithDetail(state, userId), member: {...member, contributeCnt}};
    }),
);

const special = {
  props: (state, {groupId = '', groupType}) => ({
    totalCnt: getGroupSpecialUserList(state, {groupId}).totalCnt,
    datas: specialUsers(state, groupId, groupType),
  }),
  injectedProps: 'none',
  injectedActions: 'last',
  actions: GroupActions,
  methods: (dispatch, own) => ({
    fetchDatas(params: ActionParams<GroupRef> = {}) {
      const {groupId = '', groupType} = own();
      return dispatch(GroupActions.fetchGroupSpecialMembers({groupId, groupType, ...params}));
    },
  }),
} satisfies ContainerSpec<GroupRef>;
export type GroupSpecialUserListProvidedProps = ProvidedProps<typeof special>;

/** Provides the members and followers of a column, or the users of a school. */
export const GroupSpecialUserListContainer = <View,>(own: GroupRef & ContainerProps<View, typeof special>) => (
  <Container spec={special} {...own} />
);
