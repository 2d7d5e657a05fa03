import type {Context} from '../context';
import type {Row} from '../database';
import {contributionsOfFeed, metadataOf} from '../groups/placements';
import {distinct, pageOf, sortHighestFirst, sortNewestFirst} from '../paging';
import {earn} from '../people/points';
import {rawUser} from '../people/responses';
import {isAllowed} from '../people/roles';
import {canSee, editsGroupOfFeed, isAuthor, requireFeed, shownAuthor} from '../writing/access';
import {giftCounts, reviewsOf, rewardAmountOf} from '../writing/counts';
import {
  likers,
  rawArticle,
  rawComment,
  rawFeed,
  rawFeedLight,
  rawLikeDetail,
  rawReview,
  rawUsers,
} from '../writing/responses';
import {draftOf} from '../writing/texts';
import {rawUserDetail} from '../writing/userDetails';
import type {Handlers} from './handlers';

const NEWEST_COMMENTS = 3;

/** The id of the published text, or of the author's draft if the article was never published. */
const currentText = ({db}: Context, {article, objectId, creator}: Row<'Feed'>) =>
  article ?? draftOf(db, objectId, creator)?.objectId ?? '';

function countReading({db}: Context, {objectId, readCount}: Row<'Feed'>): Row<'Feed'> {
  return db.update('Feed', objectId, {readCount: readCount + 1});
}

export const feedReadingFunctions = {
  wexaFetchFeedContentSimple({feedId}, context) {
    const feed = requireFeed(context, feedId);
    return {feed: rawFeedLight(context, feed), currArticle: rawArticle(context, currentText(context, feed), feed)};
  },

  wexaFetchFeedContent({feedId}, context) {
    const feed = countReading(context, requireFeed(context, feedId));
    const creator = rawUser(context, shownAuthor(context, feed));
    const draft = draftOf(context.db, feedId, context.me?.objectId);
    return {
      feed: rawFeed(context, feed),
      currArticle: rawArticle(context, currentText(context, feed), feed),
      likeUsers: likers(context, feedId),
      favUsers: context.db.find('FeedFav', {feed: feedId}).map(({user}) => user),
      creator,
      creatorDetail: rawUserDetail(context, creator.detail.objectId),
      point: isAuthor(context, feed) ? undefined : earn(context, 'readFeed', feedId),
      draft: draft && rawArticle(context, draft.objectId),
    };
  },

  wexaIncrFeedReadCount: ({feedId}, context) => ({
    readCount: countReading(context, requireFeed(context, feedId)).readCount,
  }),

  wexaFetchFeedReviews({feedId}, context) {
    const {db} = context;
    requireFeed(context, feedId);
    const datas = sortNewestFirst(reviewsOf(db, feedId)).map(review => ({
      review: rawReview(context, review),
      article: rawArticle(context, review.article ?? ''),
      comments: sortNewestFirst(db.find('Comment', {parentId: review.objectId}))
        .slice(0, NEWEST_COMMENTS)
        .map(comment => rawComment(context, comment)),
    }));
    const writers = datas.flatMap(({review, comments}) => [review, ...comments].map(({creator}) => creator.objectId));
    return {datas, userList: rawUsers(context, writers)};
  },

  wexaGetAllReviews(params, context) {
    const {db} = context;
    const onVisible = db.find('Review', ({parent, article}) => {
      const feed = db.get('Feed', parent);
      return Boolean(article && feed && canSee(context, feed));
    });
    return {reviewList: pageOf(sortNewestFirst(onVisible), params).map(review => rawReview(context, review))};
  },

  wexaFetchFeedContributeGroups({feedId}, context) {
    const {db, me} = context;
    const feed = requireFeed(context, feedId);
    const groups = contributionsOfFeed(db, feedId).flatMap(({group, createdAt}) => {
      const found = db.get('Group', group);
      return found ? [{found, contributeTime: createdAt}] : [];
    });
    const managed = me ? db.find('GroupMember', {user: me.objectId, isAdmin: true}) : [];
    return {
      datas: groups.map(({found: {objectId, name, subType}, contributeTime}) => ({
        groupId: objectId,
        groupName: name,
        groupSubType: subType,
        contributeTime,
        recommendMsg: metadataOf(db, feedId, objectId)?.recommendMsg,
      })),
      hasWriteReviewPerm: editsGroupOfFeed(context, feed),
      hasGroupRecordButtonPermission: managed.some(({group}) =>
        ['plate', 'interest'].includes(db.get('Group', group)?.subType ?? ''),
      ),
    };
  },

  wexaFetchFeedDeluxeLikeCountDetail({feedId}, context) {
    requireFeed(context, feedId);
    const givers = giversOf(context, feedId);
    return {
      userList: rawUsers(context, givers),
      userCount: givers.length,
      giftCountDetail: giftCounts(context.db, feedId),
    };
  },

  wexaFetchFeedDeluxeLikeDetails({feedId, ...paging}, context) {
    const {db} = context;
    const feed = requireFeed(context, feedId);
    const gifts = sortNewestFirst(db.find('LikeDetail', {feed: feedId}));
    const page = pageOf(gifts, paging);
    return {
      likeDetails: page.map(gift => ({...rawLikeDetail(gift), receiver: {objectId: shownAuthor(context, feed)}})),
      userList: rawUsers(
        context,
        page.map(({sender}) => sender),
      ),
      totalCnt: gifts.length,
      rewardAmount: rewardAmountOf(db, feedId),
    };
  },

  wexaFetchFeedRewardList({feedId, ...paging}, context) {
    const {db} = context;
    const feed = requireFeed(context, feedId);
    const rewards = sortNewestFirst(db.find('Reward', {feed: feedId}));
    return {
      datas: pageOf(rewards, paging).map(({objectId, user, createdAt, amount}) => ({
        id: objectId,
        user: rawUser(context, user),
        createdAt,
        amount: isAuthor(context, feed) ? amount : undefined,
      })),
      totalCnt: rewards.length,
      rewardAmount: rewardAmountOf(db, feedId),
    };
  },

  wexaFetchFeedRatout({feedId}, {db, me}) {
    if (!isAllowed(db, me, 'HANDLE_USER_REPORT')) return {code: 0, ratouts: []};
    const ratouts = sortNewestFirst(db.find('Ratout', {feed: feedId})).filter(({status}) => !status);
    return {
      code: 1,
      ratouts: ratouts.map(({objectId, applyStatus, approver, type, typeLabel, reason, createdAt}) => ({
        metadataId: objectId,
        approving: applyStatus === 'approving',
        approverName: db.get('_User', approver)?.nickname,
        type,
        typeLabel,
        reason,
        createdAt,
      })),
    };
  },
} satisfies Handlers;

/** Who gave a gift or a tip, the latest first. */
export function giversOf({db}: Context, feed: string): string[] {
  const gifts = db.find('LikeDetail', {feed}).map(({sender, createdAt}) => ({user: sender, createdAt}));
  const all = [...gifts, ...db.find('Reward', {feed})];
  return distinct(sortHighestFirst(all, ({createdAt}) => createdAt).map(({user}) => user));
}
