import {Container, type ContainerProps, type ContainerSpec} from '@/packages/common/Container';
import type {CommonParams} from '@/packages/common/contract';
import {activeUserId} from '@/packages/user/selectors/session';
import {fetchFolloweeStatus, fetchUserTimeLineStatus} from '../actions/contentLists';
import {getFolloweeDatas} from '../model/lists/contentList/selectors';

type FetchType = 'mixed' | 'onlyUser';

export interface FolloweeStatusProps {
  fetchType?: FetchType;
  skipResort?: boolean;
}

const followeeStatus = {
  props: (state, {fetchType = 'mixed', skipResort = false}) => ({
    datas: getFolloweeDatas(state, activeUserId(state) ?? '', fetchType, skipResort),
    activeUserId: activeUserId(state),
  }),
  injectedProps: 'none',
  injectedActions: 'none',
  methods: (dispatch, own) => ({
    fetchDatas: (params: CommonParams & {fetchType?: FetchType; count?: number} = {}) => {
      const isOnlyUser = (own().fetchType || params.fetchType) === 'onlyUser';
      return dispatch((isOnlyUser ? fetchUserTimeLineStatus : fetchFolloweeStatus)(params));
    },
  }),
} satisfies ContainerSpec<FolloweeStatusProps>;

/** Provides the articles of followed users and, unless `fetchType` is "onlyUser", the followed columns. */
export const FolloweeStatusContainer = <View,>(
  own: FolloweeStatusProps & ContainerProps<View, typeof followeeStatus>,
) => <Container spec={followeeStatus} {...own} />;
