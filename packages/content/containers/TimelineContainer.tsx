import {
  Container,
  type ContainerProps,
  type ContainerSpec,
  type InjectionProps,
  type ProvidedProps,
} from '@/packages/common/Container';
import type {CommonParams} from '@/packages/common/contract';
import type {TimelineFilter} from '@/packages/common/contract/timelines';
import {timeOf} from '@/packages/common/dateFormat';
import {memoized} from '@/packages/common/memoized';
import {plain} from '@/packages/common/plain';
import type {RootState} from '@/packages/common/state';
import type {UserInfoFields} from '@/packages/user/records/UserInfo';
import {haveDeleteStatusPerm} from '@/packages/user/selectors/permissions';
import {
  activeUserId,
  activeUserInfo,
  getUserPermissions,
  isSuperAdmin,
  userLoginTimeById,
} from '@/packages/user/selectors/session';
import {publishComment} from '../actions/comments';
import * as actions from '../actions/timelines';
import {
  getTimelineDetail,
  getUserPersonalTimelineDatas,
  getUserTimelineDatas,
  isFetchedTimeLine,
  type TimelineRow,
} from '../model/timeline/selectors';

export interface TimelineProps {
  /**
   * "personal" selects the entries of `userId`, "detail" the entry `statusId`. If missing, the entries of all whom the
   * current user follows are provided.
   */
  fetchType?: 'personal' | 'detail';
  userId?: string;
  statusId?: string;
  /** Without a `fetchType`: limits the timeline to the entries of users or of columns. */
  filterType?: TimelineFilter;
}

/** A row that separates the entries since the last login from the older ones. */
interface LoginMarker {
  type: 'userStory';
  status: {createdAt: string};
}

const FEW = 21;

/**
 * The entries with the `LoginMarker`. If all loaded entries are newer than the last login, the marker is added only
 * when there are no more entries to load.
 */
const followDatas = memoized(
  (state, userId?: string, filterType?: TimelineFilter): readonly (TimelineRow | LoginMarker)[] => {
    if (!userId) return [];
    const entries = getUserTimelineDatas(state, userId, filterType);
    const marker: LoginMarker = {type: 'userStory', status: {createdAt: userLoginTimeById(state, userId)}};
    const createdAt = ({status}: TimelineRow | LoginMarker) => timeOf(status.createdAt) || 0;
    const all = [...entries, marker].sort((one, other) => createdAt(other) - createdAt(one));
    const isWhole = all.length < FEW && isFetchedTimeLine(state, userId, filterType);
    return all.at(-1) !== marker || isWhole ? all : entries;
  },
);

type Datas = {
  datas?: readonly (TimelineRow | LoginMarker)[];
  data?: TimelineRow;
};

function datasOf(state: RootState, {fetchType, userId = '', statusId = '', filterType}: TimelineProps): Datas {
  if (fetchType === 'personal') return {datas: getUserPersonalTimelineDatas(state, userId)};
  if (fetchType === 'detail') return {data: getTimelineDetail(state, statusId)};
  return {datas: followDatas(state, activeUserId(state), filterType)};
}

const {likeTimeline, unlikeTimeline, deleteTimeline, postTimelineComment} = actions;

type PageParams = CommonParams & {operType?: 'pull'; filterType?: TimelineFilter; keepsOlder?: boolean};

const timeline = {
  props: (state, own) => {
    const viewer = activeUserId(state);
    return {
      activeUserId: viewer,
      activeUserInfo: plain<UserInfoFields>(activeUserInfo(state)),
      isSysAdmin: isSuperAdmin(state, viewer),
      haveDeleteStatusPermission: haveDeleteStatusPerm(getUserPermissions(state, viewer)),
      ...datasOf(state, own),
    };
  },
  injectedProps: 'none',
  injectedActions: 'last',
  actions: {likeTimeline, unlikeTimeline, deleteTimeline, publishComment, postTimelineComment},
  methods: (dispatch, own) => ({
    fetchDatas: (params: PageParams = {}): Promise<{length?: number; totalCnt?: number; code?: number}> => {
      const {fetchType, userId, statusId = ''} = own();
      if (fetchType === 'personal') return dispatch(actions.fetchUserPersonalTimelineDatas({userId, ...params}));
      if (fetchType === 'detail') return dispatch(actions.fetchTimelineDetail({statusId, ...params}));
      return dispatch(actions.fetchUserTimelineDatas(params));
    },
  }),
} satisfies ContainerSpec<TimelineProps & InjectionProps>;
export type TimelineProvidedProps = ProvidedProps<typeof timeline>;

/** Provides the entries of everybody whom the current user follows, the entries of one user, or a single entry. */
export const TimelineContainer = <View,>(own: TimelineProps & ContainerProps<View, typeof timeline>) => (
  <Container spec={timeline} {...own} />
);
