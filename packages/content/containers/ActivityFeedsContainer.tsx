import {bindActionCreator, Container, type ContainerProps, type ContainerSpec} from '@/packages/common/Container';
import type {ParamsOf} from '@/packages/common/contract';
import {copyFailureSignal} from '@/packages/common/outcome';
import {pagingModeFor} from '@/packages/common/paging';
import type {ActionParams} from '@/packages/common/params';
import {activeUserId, isSuperAdmin} from '@/packages/user/selectors/session';
import {fetchActivityFeeds} from '../actions/activities';
import {deleteActivityFeed} from '../actions/activityFeeds';
import {getActivityFeedListById} from '../model/group/selectors/activities';
import {isGroupOwner} from '../model/group/selectors/members';

type Asked = ParamsOf<'wexaFetchActivityFeeds'>;

export interface ActivityFeedsProps extends Pick<Asked, 'sortBy' | 'sortOrder' | 'reviewStatus'> {
  groupId?: string;
  /** Used instead of `groupId` by pages that pass `groupId` only to `fetchDatas`. */
  activityId?: string;
}

const activityFeeds = {
  props: (state, {groupId, activityId = '', sortBy, sortOrder, reviewStatus}) => {
    const shown = groupId || activityId;
    const activeUser = activeUserId(state);
    return {
      ...getActivityFeedListById(state, shown, sortBy, sortOrder, reviewStatus),
      isGroupOwner: isGroupOwner(state, shown, activeUser),
      isSysAdmin: isSuperAdmin(state, activeUser),
    };
  },
  injectedProps: 'none',
  actions: {deleteActivityFeed},
  methods: (dispatch, own) => {
    const fetchPage = (params: ActionParams<Partial<Asked>> = {}) => {
      const {groupId = '', sortBy, sortOrder, reviewStatus} = own();
      return fetchActivityFeeds({
        groupId,
        sortBy,
        sortOrder,
        reviewStatus,
        ...params,
        pagingMode: pagingModeFor(params),
      });
    };
    return {fetchDatas: bindActionCreator(copyFailureSignal(fetchActivityFeeds, fetchPage), dispatch)};
  },
} satisfies ContainerSpec<ActivityFeedsProps>;

export const ActivityFeedsContainer = <View,>(own: ActivityFeedsProps & ContainerProps<View, typeof activityFeeds>) => (
  <Container spec={activityFeeds} {...own} />
);
