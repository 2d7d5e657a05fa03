import type {Thunk} from '@/packages/common/actions';
import {
  Container,
  type ContainerProps,
  type ContainerSpec,
  type InjectionProps,
  type ProvidedProps,
} from '@/packages/common/Container';
import type {GroupSubType} from '@/packages/common/contract/groupShapes';
import {timeOf} from '@/packages/common/dateFormat';
import {memoized} from '@/packages/common/memoized';
import type {ActionParams} from '@/packages/common/params';
import {plain} from '@/packages/common/plain';
import type {RootState} from '@/packages/common/state';
import {activeUserDetail, activeUserId, isUserLogined} from '@/packages/user/selectors/session';
import * as ApplyActions from '../actions/applies';
import * as GroupActions from '../actions/groupActions';
import * as groups from '../model/group/selectors';
import {getPassPropValue} from '../model/utils/contentUtils';
import {injectedPropsOf} from './injected';

export interface GroupListProps {
  /** Selects the list. If missing, there are no `groups`, and `fetchDatas` rejects. */
  dataType?: keyof typeof kinds;
  groupType?: GroupSubType;
  /** The id of a plate. */
  groupId?: string;
  userId?: string;
  tag?: string;
  dataSource?: 'plate';
  /** Shows only activities that have ended. */
  expiredFlag?: boolean;
  /** The maximum number of groups shown. */
  itemCnt?: number;
  /** Puts the groups that the user has created first. */
  sortedByCreator?: boolean;
  // `loadedCount` and `ignoreStatusType` are only for "groupRecGroups", where `userId` is the plate's own account
  // (`abstUser`)
  loadedCount?: number;
  ignoreStatusType?: string | boolean;
}

type PageParams = ActionParams<{
  groupType?: GroupSubType;
  tag?: string;
  userId?: string;
  statusType?: string;
  ignoreStatusType?: string | boolean;
  limit?: number;
  count?: number;
}>;

interface GroupListKind {
  /** Selects the list's groups, and further props that only this list has. */
  props: (state: RootState, own: GroupListProps) => {groups: readonly groups.LoadedGroup[]};
  fetch: (own: GroupListProps, params: PageParams) => any;
}

const groupsAt = memoized((state, path: readonly (string | undefined)[], most?: number) => {
  const ids = groups.getGroupIdsByPath(state, path);
  return groups.getGroupsByIdList(state, most ? ids.slice(0, most) : ids);
});

type GroupRow = ReturnType<typeof groupsAt>[number];

const newestFirst = (one: GroupRow, other: GroupRow) => (timeOf(other.createdAt) || 0) - (timeOf(one.createdAt) || 0);

const latestGroups = memoized((state, groupType: string, most?: number) =>
  [...groupsAt(state, ['groupList', 'latestGroups', groupType], most)].sort(newestFirst),
);

const userGroups = memoized((state, userId?: string, groupType?: string, isSorted?: boolean) => {
  const rows = groupsAt(state, ['userGroupRelation', 'user', userId, groupType]);
  const isOwn = ({creatorId}: GroupRow) => Number(creatorId === userId);
  return isSorted ? [...rows].sort((one, other) => isOwn(other) - isOwn(one) || newestFirst(one, other)) : rows;
});

const RECOMMENDED = 10;

const recommendedGroups = memoized((state, groupType: string, userId: string, most: number) =>
  groups.getRecGroupStatusByInbox(state, groupType, userId, 'recommendGroups').slice(0, most),
);

/** The user id of the plate's own account; empty until the plate is loaded. */
const plateAccount = (state: RootState, own: GroupListProps): string =>
  getPassPropValue(own, 'userId') || groups.getGroupById(state, getPassPropValue(own, 'groupId')).abstUser || '';

const fetchRecommended =
  (own: GroupListProps, params: PageParams): Thunk<Promise<unknown>> =>
  async (dispatch, getState) => {
    const {groupType = 'interest'} = own;
    const ignoreStatusType = params.ignoreStatusType || getPassPropValue(own, 'ignoreStatusType');
    const statusType = ignoreStatusType ? params.statusType : `recommendGroups_${groupType}`;
    let failure: unknown = {};
    const onFailed = (error: unknown) => {
      failure = error;
    };
    if (!plateAccount(getState(), own)) {
      await dispatch(GroupActions.fetchGroupsByIdList({groupIds: [getPassPropValue(own, 'groupId')], onFailed}));
    }
    const userId = plateAccount(getState(), own);
    if (!userId) throw failure;
    const asked = {...params, groupType, statusType, ignoreStatusType, inboxType: 'recommendGroups', userId};
    return dispatch(GroupActions.fetchRecGroupStatus(asked));
  };

const activities = memoized((state, expiredFlag: boolean) =>
  groups.getGroupsByIdList(
    state,
    groups.getActivityList(state, expiredFlag).map(({groupId}) => groupId),
  ),
);

const groupTypeOf = (own: GroupListProps): GroupSubType => getPassPropValue(own, 'groupType') || 'interest';
const listedUserId = (state: RootState, own: GroupListProps) => own.userId || activeUserId(state);

/** For each `dataType`: how to read the list from the store, and how to load it. */
const kinds = {
  taggedGroups: {
    props: (state, own) => ({
      groups: plain<groups.LoadedGroup[]>(groups.getTaggedGroups(state, getPassPropValue(own, 'tag') || '__ALL__')),
    }),
    fetch: (_own, params) => GroupActions.fetchTaggedGroups(params),
  },
  recommendGroups: {
    props: (state, own) => ({groups: groupsAt(state, ['groupList', 'recommendGroups', groupTypeOf(own)], own.itemCnt)}),
    fetch: ({groupType}, params) =>
      GroupActions.fetchRecommendGroupsByType({groupType: groupType || params.groupType, ...params}),
  },
  latestGroups: {
    props: (state, own) => ({groups: latestGroups(state, groupTypeOf(own), own.itemCnt)}),
    fetch: ({groupType}, params) =>
      GroupActions.fetchLatestGroupsByType({groupType: groupType || params.groupType, ...params}),
  },
  hotGroups: {
    props: (state, own) => ({
      groups: groupsAt(state, ['groupList', 'hotGroups', groupTypeOf(own), own.tag || 'all'], own.itemCnt),
    }),
    fetch: ({groupType, tag, dataSource}, params) =>
      GroupActions.fetchHotGroupsByType({
        ...params,
        groupType: groupType || params.groupType,
        tag: tag || params.tag,
        dataSource,
      }),
  },
  typedUserGroups: {
    props: (state, own) => ({
      groups: userGroups(state, listedUserId(state, own), groupTypeOf(own), own.sortedByCreator),
    }),
    fetch: ({userId, groupType}, params) =>
      GroupActions.fetchUserGroupsByType({
        userId: userId || params.userId,
        groupType: groupType || params.groupType,
        ...params,
      }),
  },
  followedGroups: {
    props: (state, own) => ({
      groups: groupsAt(state, ['userGroupRelation', 'user', listedUserId(state, own), 'followed', groupTypeOf(own)]),
    }),
    fetch: ({userId, groupType}, params) =>
      GroupActions.fetchFollowedGroupsByType({
        userId: userId || params.userId,
        groupType: groupType || params.groupType,
        queryFromRedis: true,
        ...params,
      }),
  },
  taggedPlates: {
    props: (state, {tag = ''}) => ({groups: groupsAt(state, ['groupList', 'taggedPlates', tag])}),
    fetch: ({tag}, params) => GroupActions.fetchPlateGroupsByTag({...params, tag: params.tag || tag || ''}),
  },
  groupRecGroups: {
    props(state, own) {
      const most = getPassPropValue(own, 'itemCnt') ?? own.itemCnt ?? getPassPropValue(own, 'loadedCount');
      const account = plateAccount(state, own);
      return {groups: recommendedGroups(state, own.groupType || 'interest', account, most ?? RECOMMENDED)};
    },
    fetch: fetchRecommended,
  },
  plateRelatedGroups: {
    props: (state, own) => ({
      recGroupIds: groups.getRecGroupIdsByInbox(
        state,
        own.groupType || 'interest',
        plateAccount(state, own),
        'recommendGroups',
      ),
      groups: groupsAt(state, ['groupList', 'plateRelatedGroups', own.groupId]),
    }),
    fetch: ({groupId = ''}) => GroupActions.fetchRelatedGroupsForPlate({groupId}),
  },
  campusList: {
    props: state => ({groups: groupsAt(state, ['groupList', 'campusList'])}),
    fetch: (_own, params) => GroupActions.fetchCampusList({pageIndex: params.page || 0, ...params}),
  },
  activityList: {
    props: (state, {expiredFlag = false}) => ({groups: activities(state, expiredFlag)}),
    fetch: ({expiredFlag = false}, params) => GroupActions.fetchActivityList({expiredFlag, ...params}),
  },
  userActivities: {
    props: (state, own) => {
      const found = groups.fetchUserActivityGroups(state, listedUserId(state, own) ?? '');
      return {...found, groups: found.groups as groups.LoadedGroup[], length: found.groups.length};
    },
    fetch:
      (own, params): Thunk<Promise<unknown>> =>
      (dispatch, getState) => {
        const userId = params.userId || listedUserId(getState(), own) || '';
        return dispatch(GroupActions.fetchUserActivities({...params, userId}));
      },
  },
} satisfies Record<string, GroupListKind>;

const kindAt = (own: GroupListProps): GroupListKind | undefined =>
  (kinds as Record<string, GroupListKind>)[getPassPropValue(own, 'dataType')];

const groupList = {
  props: (state, own) => {
    const activeUser = activeUserId(state);
    return {
      isUserLogined: isUserLogined(state),
      ...injectedPropsOf(state, own),
      followedGroupIds: groups.getFollowedGroupIdsByType(state, activeUser, groupTypeOf(own)),
      ...(activeUser && {userGroupIds: activeUserDetail(state).groups}),
      activeUserId: activeUser,
      ...kindAt(own)?.props(state, own),
    };
  },
  injectedProps: 'none',
  actions: {...GroupActions, ...ApplyActions},
  methods: (dispatch, own) => {
    const fetchDatas = (params: PageParams = {}): Promise<any> => {
      const kind = kindAt(own());
      return kind ? dispatch(kind.fetch(own(), params)) : Promise.reject('Unknown dataType');
    };
    return {fetchDatas, fetchGroups: fetchDatas};
  },
} satisfies ContainerSpec<GroupListProps & InjectionProps>;
export type GroupListProvidedProps = ProvidedProps<typeof groupList>;

export const GroupListContainer = <View,>(own: GroupListProps & ContainerProps<View, typeof groupList>) => (
  <Container spec={groupList} {...own} />
);
