import {Container, type ContainerProps, type ContainerSpec} from '@/packages/common/Container';
import {memoized} from '@/packages/common/memoized';
import type {ActionParams} from '@/packages/common/params';
import {activeUserId} from '@/packages/user/selectors/session';
import {fetchGroupMembers} from '../actions/groupPeopleLists';
import {getPassPropValue} from '../model/utils/contentUtils';
import {groupPageActions} from './groupPageActions';
import {type MemberRow, memberRows} from './groupPeople';

export interface GroupMembersProps {
  groupId: string;
  /** The maximum number of members. The list is cut off before it is sorted by `sortBy`. */
  shownCount?: number;
  sortBy?: string;
  sortOrder?: string;
  adminOnly?: boolean;
}

type Order = (one: MemberRow, other: MemberRow) => number;

const COUNTS: {[sortBy: string]: 'articleCount' | 'wordCount' | 'likeDegree'} = {
  articleCnt: 'articleCount',
  wordCnt: 'wordCount',
  likeDegree: 'likeDegree',
};

const rankOf = ({membInfo: {isOwner, isAdmin}}: MemberRow) => (isOwner ? 2 : isAdmin ? 1 : 0);

/** The owner, then the admins, then the others. Equal ranks are sorted by pen name if both have one. */
const byRank: Order = (one, other) => {
  const [name, otherName] = [one, other].map(({membInfo}) => membInfo.penName?.toLowerCase());
  const rank = rankOf(other) - rankOf(one);
  if (rank || !name || !otherName || name === otherName) return rank;
  return name < otherName ? -1 : 1;
};

function orderOf(sortBy = '', sortOrder?: string): Order {
  const count = COUNTS[sortBy];
  const sign = sortOrder === 'asc' ? 1 : -1;
  return count ? (one, other) => sign * (one.detailInfo[count] - other.detailInfo[count]) : byRank;
}

const sortedRows = memoized(
  (state, {groupId, shownCount, sortBy, sortOrder, adminOnly}: GroupMembersProps): MemberRow[] =>
    [...memberRows(state, groupId, shownCount || undefined, adminOnly)].sort(orderOf(sortBy, sortOrder)),
);

type PageParams = ActionParams<{count?: number}>;

const members = {
  props: (state, {shownCount, sortBy, sortOrder, adminOnly, ...own}) => ({
    activeUserId: activeUserId(state),
    datas: sortedRows(state, {
      groupId: getPassPropValue(own, 'groupId') ?? '',
      shownCount,
      sortBy,
      sortOrder,
      adminOnly,
    }),
  }),
  injectedProps: 'none',
  injectedActions: 'last',
  actions: groupPageActions,
  methods: (dispatch, own) => ({
    fetchDatas(params: PageParams = {}) {
      const {groupId, sortBy, sortOrder = 'desc', adminOnly} = own();
      return dispatch(fetchGroupMembers({...params, groupId, sortBy, sortOrder, adminOnly}));
    },
  }),
} satisfies ContainerSpec<GroupMembersProps>;

export const GroupMembersContainer = <View,>(own: GroupMembersProps & ContainerProps<View, typeof members>) => (
  <Container spec={members} {...own} />
);
