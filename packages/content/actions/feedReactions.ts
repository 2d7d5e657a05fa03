import {action} from '@/packages/common/actions';
import {type ActionContext, asyncAction} from '@/packages/common/asyncAction';
import {Cache} from '@/packages/common/cache';
import {withCacheClear} from '@/packages/common/callbacks';
import type {ParamsOf} from '@/packages/common/contract';
import {payOnce} from '@/packages/common/payOnce';
import type {RootState} from '@/packages/common/state';
import {getAddUserListActions} from '@/packages/user/actions/users';
import {activeUserId, activeUserInfo, userDetailById} from '@/packages/user/selectors/session';
import {fetchFeedDeluxeLikeDetails} from '../api/feedGifts';
import * as api from '../api/feedReactions';
import {commentById} from '../model/comment/selectors';
import {feedById, reviewById} from '../model/feed/lookups';
import type {LikeDetail} from '../model/records/feed/LikeDetail';
import {fetchFeedDeluxeLikeCountDetail} from './feedGifts';
import {fetchFeedContentSimple} from './feedReading';
import {refreshUser} from './groupSupport';
import {forwardFeedOnce} from './idempotentPosts';
import {authorNoticeFields, updateActiveUserIntegral} from './support';

type Liked = ParamsOf<'wexaPostLike'>;

/** The liked feed, or the feed of the liked review or comment. */
function likedFeed(state: RootState, {parentId, parentType}: Liked) {
  if (parentType === 'review') return feedById(state, reviewById(state, parentId).parent);
  return feedById(state, parentType === 'comment' ? commentById(state, parentId).parent : parentId);
}

export const like = asyncAction(
  'like',
  {reportsBy: 'callbacks', log: '喜欢文章失败：'},
  async ({dispatch, state, params}: ActionContext<Liked>): Promise<void> => {
    const {parentId, parentType} = params;
    const activeUser = activeUserId(state)!;
    const feed = likedFeed(state, params);
    const answer = await api.postLike({...params, feedId: feed.id, ...authorNoticeFields(state, feed)});
    dispatch(withCacheClear(action('POST_LIKE_SUCCESS', {...answer, parentId, parentType, activeUser})));
  },
);

export const unlike = asyncAction(
  'unlike',
  {reportsBy: 'callbacks', log: '取消喜欢文章失败：'},
  async ({dispatch, state, params}: ActionContext<Liked>): Promise<void> => {
    const {parentId, parentType} = params;
    const activeUser = activeUserId(state)!;
    const answer = await api.postUnlike({...params, feedId: likedFeed(state, params).id});
    dispatch(withCacheClear(action('POST_UNLIKE_SUCCESS', {...answer, parentId, parentType, activeUser})));
  },
);

type Gift = Partial<Awaited<ReturnType<typeof api.postDeluxeLike>>> & {likeDetail: LikeDetail};

/** Sends a gift, which costs points. */
export const postDeluxeLike = asyncAction(
  'postDeluxeLike',
  {reportsBy: 'callbacks', log: '送出礼物失败：'},
  async (work: ActionContext<ParamsOf<'wexaPostDeluxeLike'>>): Promise<void> => {
    const {dispatch, state, getState, params} = work;
    const {feedId, gift} = params;
    const userId = activeUserId(state)!;
    const {nickname, avatar} = activeUserInfo(state);
    await payOnce<Gift, LikeDetail>({
      atStart: work,
      key: `${gift} ${feedId}`,
      pay: () => api.postDeluxeLike({...params, nickname, avatar}),
      fetchGiven: async page => (await fetchFeedDeluxeLikeDetails({feedId, page})).likeDetails,
      isSame: given => given.senderId === userId && given.gift === gift,
      answerOf: likeDetail => ({likeDetail}),
      onPaid({cosumePoint, ...answer}) {
        const {likeDetail, userCount, giftCountDetail} = answer;
        const likeDetails = [likeDetail];
        const given = action('ADD_FEED_DELUXE_LIKE_DETAILS', {feedId, likeDetails, userCount, userId, giftCountDetail});
        if (cosumePoint === undefined) {
          // the gift was found after its response was lost: the stored counts may include it already, so they are
          // fetched again
          dispatch(withCacheClear(given));
          dispatch(fetchFeedDeluxeLikeCountDetail({feedId, noLocalCache: true}));
          dispatch(fetchFeedContentSimple({feedId})).catch(() => undefined);
          return refreshUser(dispatch, userId);
        }
        const {id, availablePoint} = userDetailById(getState(), userId);
        const detail = {id, userId, availablePoint: availablePoint + cosumePoint};
        dispatch(
          withCacheClear(
            action('POST_DELUXE_LIKE_SUCCESS', {...answer, feedId}),
            given,
            ...(id ? getAddUserListActions({userList: [{detail}]}) : []),
          ),
        );
      },
    });
  },
);

/** Tells the backend that the user has shared a feed, which can earn him points. */
export const shareFeed = asyncAction(
  'shareFeed',
  {reportsBy: 'callbacks', log: '分享文章失败：'},
  async ({dispatch, state, params}: ActionContext<ParamsOf<'wexaShareFeed'>>) => {
    const {point} = await api.shareFeed(params);
    updateActiveUserIntegral(dispatch, state, point);
    // cached responses hold the old points
    if (point) dispatch(Cache.forgetAnswers());
    return {point};
  },
);

/** Forwards a feed to the timeline. */
export const repostFeed = asyncAction(
  'repostFeed',
  {reportsBy: 'callbacks', singleFlight: true},
  async (work: ActionContext<ParamsOf<'wexaRepostFeed'>>) => {
    const {dispatch, state, params} = work;
    const {feedId, atUsers = [], message, syncToCommentFlag} = params;
    const userId = activeUserId(state)!;
    const answer = await forwardFeedOnce(work, params);
    if (answer.code !== 0) return answer;
    const feed = feedById(state, feedId);
    const comments = syncToCommentFlag && message ? 1 : 0;
    const attrs = {
      repostCount: feed.repostCount + 1,
      commentCount: feed.commentCount + comments,
      directCommentCount: feed.directCommentCount + comments,
      totalCommentCount: feed.totalCommentCount + comments,
      totalSocialCount: feed.totalSocialCount + comments,
    };
    const counted = feed.id ? [action('UPDATE_FEED_ATTRS_SUCCESS', {feedId, attrs})] : [];
    dispatch(
      withCacheClear(action('REPOST_TIMELINE_SUCCESS', {userId, status: {...answer.status, atUsers}}), ...counted),
    );
    return answer;
  },
);
