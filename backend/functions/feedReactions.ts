import type {Gift} from '@/packages/common/contract/feedShapes';
import type {FeedReactionFunctions} from '@/packages/common/contract/feeds';
import type {Context} from '../context';
import {fail} from '../errors';
import {earn, pointsOf} from '../people/points';
import {isPublic, needFeed, shownAuthor} from '../writing/access';
import {rawComment, rawFeed, rawLikeDetail, rawReview, timelineEntry} from '../writing/answers';
import {createComment, requireParent} from '../writing/comments';
import {giftCounts} from '../writing/counts';
import {post} from '../writing/timeline';
import {giversOf} from './feedReading';
import type {Handlers} from './handlers';

const PRICES: Record<Gift, number> = {heart: 1, flower: 5, dog: 50};
const NO_POINTS = 10011;
const OWN_ARTICLE = 10012;

type Liked = Pick<FeedReactionFunctions['wexaPostLike']['params'], 'parentId' | 'parentType'>;

/** What was liked, as it is now; refused where the caller can't see it. */
function liked(context: Context, {parentId, parentType}: Liked) {
  const {db} = context;
  requireParent(context, {id: parentId, type: parentType});
  if (parentType === 'review') return {parent: rawReview(context, db.need('Review', parentId))};
  if (parentType === 'comment') return {parent: rawComment(context, db.need('Comment', parentId))};
  return {parent: rawFeed(context, needFeed(context, parentId))};
}

export const feedReactionFunctions: Handlers<FeedReactionFunctions> = {
  wexaPostLike(params, context) {
    const {db} = context;
    const like = {parent: params.parentId, user: context.requireMe().objectId};
    liked(context, params);
    if (!db.first('Like', like)) db.create('Like', like);
    return liked(context, params);
  },

  wexaPostUnlike(params, context) {
    const {db} = context;
    const like = db.first('Like', {parent: params.parentId, user: context.requireMe().objectId});
    if (like) db.remove('Like', like.objectId);
    return liked(context, params);
  },

  wexaPostDeluxeLike({feedId, gift}, context) {
    const {db} = context;
    const sender = context.requireMe().objectId;
    const feed = needFeed(context, feedId);
    const price = Object.hasOwn(PRICES, gift) ? PRICES[gift] : fail(403);
    if (feed.creator === sender) fail(OWN_ARTICLE, '不能给自己送礼物哦');
    if (pointsOf(context, sender) < price) fail(NO_POINTS, '积分不足');
    const given = db.create('LikeDetail', {feed: feedId, sender, receiver: feed.creator, gift, likeDegree: price});
    db.create('Integral', {type: 'payment', action: 'gift', desc: '送出礼物', point: -price, user: sender});
    return {
      likeDetail: {...rawLikeDetail(given), receiver: {objectId: shownAuthor(context, feed)}},
      userCount: giversOf(context, feedId).length,
      giftCountDetail: giftCounts(db, feedId),
      cosumePoint: -price,
    };
  },

  wexaAddFeedFav({feedId}, context) {
    const {db} = context;
    const fav = {feed: feedId, user: context.requireMe().objectId};
    needFeed(context, feedId);
    if (!db.first('FeedFav', fav)) db.create('FeedFav', fav);
    return {code: 0, point: earn(context, 'addFav', feedId)};
  },

  /** Of a removed feed too. */
  wexaDeleteFeedFav({feedId}, {db, requireMe}) {
    const fav = db.first('FeedFav', {feed: feedId, user: requireMe().objectId});
    if (fav) db.remove('FeedFav', fav.objectId);
    return {code: 0};
  },

  wexaShareFeed({feedId}, context) {
    needFeed(context, feedId);
    return {point: earn(context, 'share', feedId)};
  },

  wexaRepostFeed({feedId, message, syncToCommentFlag, atUsers, groupId}, context) {
    const {db} = context;
    const {objectId} = context.requireMe();
    if (!isPublic(needFeed(context, feedId))) fail(403, '私密文章不能转发');
    if (message.length > 140) fail(403, '转发内容不能超过140字');
    const status = post(db, 'repostFeed', feedId, objectId, {message, atUsers, group: groupId});
    if (syncToCommentFlag && message) {
      createComment(context, {id: feedId, type: 'feed'}, {text: message, abstract: message, atUsers});
    }
    return {code: 0, message: '转发成功', status: timelineEntry(context, status)};
  },
};
