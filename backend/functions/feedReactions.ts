import {type FeedReactionFunctions, GIFTS} from '@/packages/common/contract/feeds';
import {MAX_LENGTHS} from '@/packages/common/contract/limits';
import {ERROR_CODES} from '@/packages/common/contract/refusals';
import type {Context} from '../context';
import {fail} from '../errors';
import {groupsOfFeed} from '../groups/placements';
import {feedLink} from '../links';
import {createComment} from '../notices/comments';
import {notifyMentioned} from '../notices/notices';
import {notifyOfFav, notifyOfGift, notifyOfLike} from '../notices/reactions';
import {earn, pointsOf} from '../people/points';
import {isPublic, requireFeed, shownAuthor} from '../writing/access';
import {ownerOfVisibleParent} from '../writing/comments';
import {giftCounts} from '../writing/counts';
import {dailyIssue, requireIssue} from '../writing/dailies';
import {rawComment, rawFeed, rawLikeDetail, rawReview, timelineEntry} from '../writing/responses';
import {postTimelineEntry} from '../writing/timeline';
import {giversOf} from './feedReading';
import type {Handlers} from './handlers';

const NO_POINTS = 10011;
const OWN_ARTICLE = 10012;

type LikedReference = Pick<FeedReactionFunctions['wexaPostLike']['params'], 'parentId' | 'parentType'>;

/** The liked object as the response returns it, with the new number of likes. */
function likedObject(context: Context, {parentId, parentType}: LikedReference) {
  const {db} = context;
  if (parentType === 'review') return {parent: rawReview(context, db.getOrThrow('Review', parentId))};
  if (parentType === 'comment') return {parent: rawComment(context, db.getOrThrow('Comment', parentId))};
  if (parentType === 'dailyReport') return {parent: dailyIssue(context, requireIssue(db, parentId))};
  return {parent: rawFeed(context, requireFeed(context, parentId))};
}

export const feedReactionFunctions = {
  wexaPostLike(params, context) {
    const {db} = context;
    const {parentId, parentType} = params;
    const me = context.requireMe();
    const like = {parent: parentId, user: me.objectId};
    const owner = ownerOfVisibleParent(context, {id: parentId, type: parentType});
    if (!db.first('Like', like)) {
      notifyOfLike(db, db.create('Like', like), parentType, owner);
    }
    return likedObject(context, params);
  },

  wexaPostUnlike(params, context) {
    const {db} = context;
    const {parentId, parentType} = params;
    const user = context.requireMe().objectId;
    ownerOfVisibleParent(context, {id: parentId, type: parentType});
    db.removeAll('Like', {parent: parentId, user});
    return likedObject(context, params);
  },

  wexaPostDeluxeLike({feedId, gift}, context) {
    const {db} = context;
    const me = context.requireMe();
    const sender = me.objectId;
    const feed = requireFeed(context, feedId);
    if (feed.active === 2) fail(ERROR_CODES.feedDeleted);
    const {point: price} = GIFTS[gift];
    if (feed.creator === sender) fail(OWN_ARTICLE, '不能给自己送礼物哦');
    if (pointsOf(context, sender) < price) fail(NO_POINTS, '积分不足');
    const given = db.create('LikeDetail', {feed: feedId, sender, receiver: feed.creator, gift, likeDegree: price});
    db.create('Integral', {type: 'payment', action: 'gift', desc: '送出礼物', point: -price, user: sender});
    notifyOfGift(db, given);
    return {
      likeDetail: {...rawLikeDetail(given), receiver: {objectId: shownAuthor(context, feed)}},
      userCount: giversOf(context, feedId).length,
      giftCountDetail: giftCounts(db, feedId),
      cosumePoint: -price,
    };
  },

  wexaAddFeedFav({feedId}, context) {
    const {db} = context;
    const me = context.requireMe();
    const fav = {feed: feedId, user: me.objectId};
    requireFeed(context, feedId);
    if (!db.first('FeedFav', fav)) notifyOfFav(db, db.create('FeedFav', fav));
    return {code: 0, point: earn(context, 'addFav', feedId)};
  },

  /** Also works for a deleted article. */
  wexaDeleteFeedFav({feedId}, {db, requireMe}) {
    db.removeAll('FeedFav', {feed: feedId, user: requireMe().objectId});
    return {code: 0};
  },

  wexaShareFeed({feedId}, context) {
    requireFeed(context, feedId);
    return {point: earn(context, 'share', feedId)};
  },

  wexaRepostFeed({feedId, message, syncToCommentFlag, atUsers, groupId}, context) {
    const {db} = context;
    const {objectId} = context.requireMe();
    const feed = requireFeed(context, feedId);
    if (!isPublic(feed)) fail(403, '私密文章不能转发');
    if (message.length > MAX_LENGTHS.repost) fail(403, `转发内容不能超过${MAX_LENGTHS.repost}字`);
    const places = [feed.relatedActivity, ...groupsOfFeed(db, feedId).map(group => group.objectId)];
    const group = places.find(place => place === groupId);
    const status = postTimelineEntry(db, 'repostFeed', feedId, objectId, {message, atUsers, group});
    const entry = {id: status.objectId, parentId: status.objectId, parentType: 'status'} as const;
    // `createComment` notifies the mentioned users, so `notifyMentioned` is only called when there is no comment
    if (syncToCommentFlag && message) {
      createComment(context, {id: feedId, type: 'feed'}, {text: message, abstract: message, atUsers});
    } else notifyMentioned(context, atUsers, feedLink(feed), {...entry, type: 'atUser', statusId: entry.id});
    return {code: 0, message: '转发成功', status: timelineEntry(context, status)};
  },
} satisfies Handlers;
