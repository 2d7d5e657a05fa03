import {
  Container,
  type ContainerProps,
  type ContainerSpec,
  type InjectionProps,
  type ProvidedProps,
} from '@/packages/common/Container';
import {memoized} from '@/packages/common/memoized';
import {plain} from '@/packages/common/plain';
import type {RootState} from '@/packages/common/state';
import {getUserEditorRole} from '@/packages/user/selectors/permissions';
import {
  activeUserDetail,
  activeUserId,
  getUserDetailId,
  isSuperAdmin,
  isUserLogined,
  userInfoById,
} from '@/packages/user/selectors/session';
import {searchFeedsWithinGroup} from '../actions/feedSearches';
import * as groups from '../model/group/selectors';
import {getUserFeeds} from '../model/lists/feedList/selectors';
import {getFeedMarkups} from '../model/utils/configSelectors';
import {getPassPropValue} from '../model/utils/contentUtils';
import {type ContributionParams, contributeOrApply} from './contributing';
import {fixedGroupActions, groupPageActions} from './groupPageActions';
import {activeUserProps, type GroupRef, memberRows} from './groupPeople';
import {bindActions, injectedPropsOf} from './injected';

export interface GroupProps extends GroupRef {
  abstUser?: string;
  feedType?: string;
  /** Provides the articles that the group has received, instead of those that it has contributed. */
  isReceiver?: boolean;
  /** The maximum number of articles. */
  itemCnt?: number;
  getUserFeeds?: boolean;
  getMembDetailInfo?: boolean;
  /** The maximum number of members. `searchKey` filters only these members. */
  shownCount?: number;
  searchKey?: string;
}

const statusesOf = memoized((state, feedType: string | undefined, abstUser: string, inboxType: string, most?: number) =>
  groups.getSocialStatus(state, feedType, abstUser, inboxType).slice(0, most),
);

const foundMembers = memoized((state, groupId: string, shownCount?: number, searchKey?: string) => {
  const {subType, memberCnt, adminCnt} = groups.getGroupById(state, groupId);
  const rows = memberRows(state, groupId, shownCount || (subType === 'interest' ? adminCnt : memberCnt));
  if (!searchKey) return rows;
  return rows.filter(({membInfo, userInfo}) =>
    [userInfo.nickname, membInfo.penName, userInfo.phone].some(word => word?.includes(searchKey)),
  );
});

/** The props about the current user and his relation to the group. Visitors have none. */
function userInGroupProps(state: RootState, groupId: string) {
  const activeUser = activeUserId(state);
  return (
    activeUser && {
      ...activeUserProps(state),
      userGroupIds: activeUserDetail(state).groups,
      isGroupMember: groups.isGroupMember(state, groupId, activeUser),
      verifingCount: groups.getGroupApprovingCount(state, activeUser, groupId),
      userEditRole: getUserEditorRole(state, activeUser),
    }
  );
}

function rolesOf(state: RootState, groupId: string) {
  const activeUser = activeUserId(state);
  const isOwner = groups.isGroupOwner(state, groupId, activeUser);
  const isMaster = !isOwner && isSuperAdmin(state, activeUser);
  return {
    isGroupOwner: isMaster || isOwner,
    isGroupAdmin: isMaster || groups.isGroupAdmin(state, groupId, activeUser),
    isGroupEditor: isMaster || groups.isGroupEditor(state, groupId, activeUser),
  };
}

/** The props of the pages of columns, plates and classes. */
export function mapStateToProps(state: RootState, own: GroupProps & InjectionProps) {
  const given = <N extends keyof GroupProps>(name: N): GroupProps[N] => getPassPropValue(own, name);
  const groupId: string = given('groupId') ?? '';
  const activeUser = activeUserId(state);
  const group = groups.getGroupById(state, groupId);
  const inboxType = given('isReceiver') ? 'default' : 'contributeFeed';
  return {
    statuses: statusesOf(
      state,
      given('feedType'),
      given('abstUser') || group.abstUser || '',
      inboxType,
      given('itemCnt'),
    ),
    site: plain<groups.GroupInfo>(groups.getGroupInfoById(state, groupId)),
    userDetailId: getUserDetailId(state, activeUser),
    isUserLogined: isUserLogined(state),
    ...rolesOf(state, groupId),
    tags: plain<string[] | undefined>(groups.getGroupTags(state, groupId)),
    isSysAdmin: isSuperAdmin(state, activeUser),
    hasFollowed: groups.hasFollowed(state, activeUser, groupId, group.subType),
    ...userInGroupProps(state, groupId),
    penName: groups.getGroupMemberById(state, groupId, activeUser).penName || '',
    ...(activeUser && given('getUserFeeds') && {userFeeds: getUserFeeds(state, activeUser, 'article')}),
    specialNumber: groups.getGroupSpecialNumber(state, groupId),
    ...(given('getMembDetailInfo') && {
      membDetailInfos: foundMembers(state, groupId, given('shownCount'), given('searchKey')),
    }),
    // -1 means that the number was never loaded
    joinGroupAPCount: group.processCounts.get('approving_joinGroup', -1),
    contributeAPCount: group.processCounts.get('approving_contribute', -1),
    followedGroupIds: groups.getFollowedGroupIdsByType(state, activeUser, 'interest'),
    siteClassStar: groups.getSiteClassStarInfo(state, groupId),
    feedMarkups: getFeedMarkups(state),
    adminCnt: group.adminCnt,
    creator: plain(userInfoById(state, group.creatorId)),
    ...(injectedPropsOf(state, own) as {}),
    ...groups.getUserJoinGroupStatus(state, activeUser, groupId),
  };
}

/** An injected action replaces the one of the same name in `groupPageActions`, but never one in `fixedGroupActions`. */
export const mapDispatchToProps = {
  injectedActions: 'last',
  actions: groupPageActions,
  methods: (dispatch, own) => ({
    ...bindActions(fixedGroupActions, dispatch),

    searchFeedFilterGroup(params: Parameters<typeof searchFeedsWithinGroup>[0]) {
      dispatch(searchFeedsWithinGroup(params));
    },

    contributeFeed(params: ContributionParams) {
      const {groupId = '', groupType, abstUser} = own();
      return dispatch(contributeOrApply({groupId, groupType, abstUser}, params));
    },
  }),
} satisfies ContainerSpec<GroupProps>;

const group = {
  props: mapStateToProps,
  injectedProps: 'none',
  ...mapDispatchToProps,
} satisfies ContainerSpec<GroupProps & InjectionProps>;
export type GroupProvidedProps = ProvidedProps<typeof group>;

/** Provides a group, for the pages of columns, plates and classes, the member search and invitations. */
export const GroupContainer = <View,>(own: GroupProps & ContainerProps<View, typeof group>) => (
  <Container spec={group} {...own} />
);
