import {Container, type ContainerProps, type ContainerSpec} from '@/packages/common/Container';
import type {CommonParams} from '@/packages/common/contract';
import {memoized} from '@/packages/common/memoized';
import {fetchFeedDeluxeLikeDetails, fetchFeedRewardRecoed} from '../actions';
import {feedById, likeInfosByFeedId} from '../model/feed/lookups';
import {userInfoOf} from '../model/feed/views';
import {memoizeLikeInfoList} from '../model/memo/views';
import {getPassPropValue} from '../model/utils/contentUtils';

export interface FeedDeluxeLikesProps {
  /** May also be passed in the navigation parameters (`params`). */
  feedId?: string;
  /** "like" shows the gifts, any other value the tips. */
  type?: string;
}

const rewardsOf = memoized((state, feedId: string) =>
  (likeInfosByFeedId(state, feedId).rewardList?.toArray() ?? []).map(reward => ({
    ...reward,
    sender: userInfoOf(state, reward.userId),
  })),
);

const feedIdOf = (own: FeedDeluxeLikesProps): string => getPassPropValue(own, 'feedId') ?? '';

const deluxeLikes = {
  memo: () => new Map(),
  props: (state, own, memo) => {
    const feedId = feedIdOf(own);
    return {
      datas: own.type === 'like' ? memoizeLikeInfoList(state, memo, feedId) : rewardsOf(state, feedId),
      rewardAmount: feedById(state, feedId).rewardAmount,
    };
  },
  injectedProps: 'none',
  injectedActions: 'none',
  methods: (dispatch, own) => ({
    fetchDatas: (params?: CommonParams) => {
      const asked = {...params, feedId: feedIdOf(own())};
      return own().type === 'like'
        ? dispatch(fetchFeedDeluxeLikeDetails(asked))
        : dispatch(fetchFeedRewardRecoed(asked));
    },
  }),
} satisfies ContainerSpec<FeedDeluxeLikesProps>;

/** Provides the gifts or tips that an article has received, with their senders. */
export const FeedDeluxeLikesContainer = <View,>(
  own: FeedDeluxeLikesProps & ContainerProps<View, typeof deluxeLikes>,
) => <Container spec={deluxeLikes} {...own} />;
