import {Container, type ContainerSpec, type GivenBy, type Shows} from '@/packages/common/Container';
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
import {type MemberRow, type OfGroup, personOf} from './groupPeople';

export interface SpecialUserRow extends Omit<MemberRow, 'membInfo'> {
  /** Of a schoolfellow. */
  rankValue?: number;
  /** Of a reader of a column, with how much he contributed. */
  member?: GroupMemberFields;
}

const specialUsers = memoized((state, groupId: string, groupType?: string): SpecialUserRow[] =>
  getGroupSpecialUserList(state, {groupId})
    .userIds.toArray()
    .map(userId => {
      const one = {groupId, userId};
      if (groupType === 'campus') {
        return {...personOf(state, userId), rankValue: getGroupSpecialUserRankValue(state, one)};
      }
      const member = plain<GroupMemberFields>(getGroupMemberById(state, groupId, userId));
      const contributeCnt = getGroupSpecialUserContributeCnt(state, one);
      return {...personOf(state, userId), member: {...member, contributeCnt}};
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
    fetchDatas(params: ActionParams<OfGroup> = {}) {
      const {groupId = '', groupType} = own();
      return dispatch(GroupActions.fetchGroupSpecialMembers({groupId, groupType, ...params}));
    },
  }),
} satisfies ContainerSpec<OfGroup>;
export type GroupSpecialUserListGiven = GivenBy<typeof special>;

/** The readers of a column, or the schoolfellows of a campus. */
export const GroupSpecialUserListContainer = <View,>(own: OfGroup & Shows<View, typeof special>) => (
  <Container spec={special} {...own} />
);
