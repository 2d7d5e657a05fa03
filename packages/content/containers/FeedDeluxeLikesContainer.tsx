import {Container, type ContainerSpec, type GivenBy, type Shows} from '@/packages/common/Container';
import type {CommonParams} from '@/packages/common/contract';
import {memoized} from '@/packages/common/memoized';
import {fetchFeedDeluxeLikeDetails, fetchFeedRewardRecoed} from '../actions';
import {feedById, likeInfosByFeedId} from '../model/feed/lookups';
import {infoOf} from '../model/feed/views';
import {memoizeLikeInfoList} from '../model/memo/views';
import {getPassPropValue} from '../model/utils/contentUtils';

export interface FeedDeluxeLikesProps {
  /** Also as a navigation parameter. */
  feedId?: string;
  /** "like" lists the gifts, any other the tips. */
  type?: string;
}

const rewardsOf = memoized((state, feedId: string) =>
  (likeInfosByFeedId(state, feedId).rewardList?.toArray() ?? []).map(reward => ({
    ...reward,
    sender: infoOf(state, reward.userId),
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
export type FeedDeluxeLikesGiven = GivenBy<typeof deluxeLikes>;

/** Who sent gifts or tips for an article. */
export const FeedDeluxeLikesContainer = <View,>(own: FeedDeluxeLikesProps & Shows<View, typeof deluxeLikes>) => (
  <Container spec={deluxeLikes} {...own} />
);
