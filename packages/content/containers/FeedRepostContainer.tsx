import {Container, type ContainerProps, type ContainerSpec, type ProvidedProps} from '@/packages/common/Container';
import {plain} from '@/packages/common/plain';
import type {UserInfoFields} from '@/packages/user/records/UserInfo';
import {activeUserId, activeUserInfo, isSuperAdmin} from '@/packages/user/selectors/session';
import {repostFeed} from '../actions/feedReactions';
import {deleteTimeline, fetchFeedRepostRecords, likeTimeline, unlikeTimeline} from '../actions/timelines';
import {getFeedRepostRecords} from '../model/timeline/selectors';

export interface FeedRepostProps {
  feedId: string;
}

const feedRepost = {
  props: (state, {feedId}) => ({
    datas: getFeedRepostRecords(state, feedId),
    activeUserId: activeUserId(state),
    activeUserInfo: plain<UserInfoFields>(activeUserInfo(state)),
    isSysAdmin: isSuperAdmin(state, activeUserId(state)),
  }),
  injectedProps: 'none',
  injectedActions: 'last',
  actions: {likeTimeline, unlikeTimeline, repostFeed, deleteTimeline, fetchDatas: fetchFeedRepostRecords},
} satisfies ContainerSpec<FeedRepostProps>;
export type FeedRepostProvidedProps = ProvidedProps<typeof feedRepost>;

/** Provides the timeline entries that forward an article. */
export const FeedRepostContainer = <View,>(own: FeedRepostProps & ContainerProps<View, typeof feedRepost>) => (
  <Container spec={feedRepost} {...own} />
);
