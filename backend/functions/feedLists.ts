import {type Context, requireSelf} from '../context';
import type {Row} from '../database';
import {metadataOf, placementIn} from '../groups/placements';
import {pageOf, sortHighestFirst, sortNewestFirst} from '../paging';
import {rawUser} from '../people/responses';
import {canSee, isPublic, shownAuthor, visibleFeedsOf} from '../writing/access';
import {feedPage, feedsOfType, searchTitlesAndAbstracts, sortLatestPublishedFirst} from '../writing/lists';
import {rawArticle, rawFeed, rawStatus} from '../writing/responses';
import {canBeContributed} from '../writing/targets';
import {draftsOf} from '../writing/texts';
import type {Handlers} from './handlers';

type Feed = Row<'Feed'>;

const ownFeeds = (context: Context, userId: string) => visibleFeedsOf(context, requireSelf(context, userId).objectId);

/** The filters for the caller's own articles, by `dataType`. */
const HOMEWORK_CHOICE = {
  publicFeed: isPublic,
  privacyFeed: ({privacy, homeworkOwners}: Feed) => privacy && !homeworkOwners.length,
  homeworkFeed: ({homeworkOwners}: Feed) => homeworkOwners.length > 0,
};

export const feedListFunctions = {
  wexaGetAllDrafts({userId, ...paging}, context) {
    const {db} = context;
    const drafts = draftsOf(db, requireSelf(context, userId).objectId).flatMap(status => {
      const feed = db.get('Feed', status.content);
      const text = db.get('Article', status.draft);
      return feed && text && canSee(context, feed) ? [{feed, status, text}] : [];
    });
    const latest = sortHighestFirst(drafts, ({text}) => text.updatedAt);
    return {
      datas: pageOf(latest, paging).map(({feed, status, text}) => ({
        type: 'postFeedDraft',
        status: rawStatus(context, status),
        parent: rawFeed(context, feed),
        article: rawArticle(context, text.objectId),
      })),
      totalCnt: drafts.length,
    };
  },

  wexaGetUserArticles({userId, feedType, ...paging}, context) {
    const feeds = sortLatestPublishedFirst(feedsOfType(visibleFeedsOf(context, userId).filter(isPublic), feedType));
    return {
      datas: pageOf(feeds, paging).map(feed => ({
        feed: rawFeed(context, feed),
        creator: rawUser(context, shownAuthor(context, feed)),
      })),
      totalCnt: feeds.length,
    };
  },

  wexaFetchTagFeeds({tagName, feedType, ...paging}, context) {
    const tagged = context.db.find('Feed', feed => isPublic(feed) && feed.tags.includes(tagName));
    return feedPage(context, sortLatestPublishedFirst(feedsOfType(tagged, feedType)), paging);
  },

  /** The latest favourite first. Leaves out articles that the caller can't read any more. */
  wexaGetUserFavFeeds({userId, ...paging}, context) {
    const {db} = context;
    const favourites = sortNewestFirst(db.find('FeedFav', {user: userId})).map(({feed}) => feed);
    return feedPage(
      context,
      db.getAll('Feed', favourites).filter(feed => canSee(context, feed)),
      paging,
    );
  },

  wexaGetPrivacyFeeds({userId, ...paging}, context) {
    const feeds = sortLatestPublishedFirst(
      ownFeeds(context, userId).filter(({privacy, article}) => privacy && article),
    );
    return {datas: pageOf(feeds, paging).map(feed => rawFeed(context, feed)), totalCnt: feeds.length};
  },

  wexaFetchUserHomeworkFeeds({userId, ...paging}, context) {
    const feeds = sortLatestPublishedFirst(ownFeeds(context, userId).filter(HOMEWORK_CHOICE.homeworkFeed));
    return {feedList: pageOf(feeds, paging).map(feed => rawFeed(context, feed)), totalCnt: feeds.length};
  },

  wexaSearchFeedsForHomeworkSubmit({userId, searchKey, dataType, ...paging}, context) {
    const own = ownFeeds(context, userId).filter(({article}) => article);
    const feeds = sortLatestPublishedFirst(
      searchTitlesAndAbstracts(own.filter(HOMEWORK_CHOICE[dataType] ?? isPublic), searchKey),
    );
    return {datas: pageOf(feeds, paging).map(feed => rawFeed(context, feed)), totalCnt: feeds.length};
  },

  wexaSearchUserFeedsForContribution({userId, groupId, feedType, searchKey, ...paging}, context) {
    const {db} = context;
    const own = ownFeeds(context, userId).filter(canBeContributed);
    const feeds = sortLatestPublishedFirst(searchTitlesAndAbstracts(feedsOfType(own, feedType), searchKey));
    const stateOf = ({objectId}: Feed) =>
      placementIn(db, objectId, groupId) ? 'approved' : metadataOf(db, objectId, groupId)?.applyStatus;
    return {
      datas: pageOf(feeds, paging).map(feed => ({
        feed: rawFeed(context, feed),
        applyStatus: stateOf(feed),
        creator: rawUser(context, feed.creator),
      })),
      totalCnt: feeds.length,
    };
  },
} satisfies Handlers;
