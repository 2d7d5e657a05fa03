import type {Context} from '../context';
import type {Row} from '../database';
import {membership} from '../groups/members';
import {rawFoundGroup, rawGroup, rawGroupMember} from '../groups/responses';
import {isoOf, pageOf, sortHighestFirst, sortNewestFirst} from '../paging';
import {rawUser} from '../people/responses';
import {canSee, isPublic, isPublicOriginal, shownAuthor} from '../writing/access';
import {feedCounts, likeDegreeOf} from '../writing/counts';
import {libraryCategories, libraryFilterOfTag, libraryFilters, matchesFilters} from '../writing/library';
import {feedsOfType, searchTitles, sortLatestPublishedFirst} from '../writing/lists';
import {authorsOf, feedRecordData, rawFeed, rawMetadata, rawStatus} from '../writing/responses';
import type {Handlers} from './handlers';

/** The inboxes that everybody may read. Others contain drafts and requests. */
const OPEN_INBOXES = ['default', 'contributeFeed', 'groupRecommendation'];

/**
 * The entries of an inbox whose article the caller may see. The inbox "default" of a user contains what the user has
 * published.
 */
function inbox(context: Context, owner: string, inboxType: string) {
  const {db} = context;
  if (!OPEN_INBOXES.includes(inboxType)) return [];
  const entries = db.find('Status', {owner}).filter(status => {
    return status.inboxType === inboxType || (inboxType === 'default' && status.type === 'postFeed');
  });
  return sortNewestFirst(entries).flatMap(status => {
    const feed = db.get('Feed', status.content);
    return feed && canSee(context, feed) ? [{status, feed}] : [];
  });
}

function inboxRow(context: Context, {status, feed}: {status: Row<'Status'>; feed: Row<'Feed'>}) {
  const metadata = context.db.get('StatusMetadata', status.metadata);
  return {
    status: rawStatus(context, status),
    feed: rawFeed(context, feed),
    creator: rawUser(context, shownAuthor(context, feed)),
    metadata: metadata && rawMetadata(context, metadata),
  };
}

/** The texts in which a search for groups looks. */
function searchableTexts({subType, name, tags, campus = '', classNo = ''}: Row<'Group'>): string[] {
  return subType === 'classSite' ? [campus, name, `${classNo}班`, campus + name] : [name, ...tags];
}

/** The client escapes characters that have a meaning in regular expressions. */
const unescaped = (searchKey = '') => searchKey.replace(/\\([\\*$.+?^()[\]])/g, '$1');

export const feedSearchFunctions = {
  wexaGetUserSocialStatus({userId, inboxType, feedType, count, minTime, markup, ignoreStatusType}, context) {
    const {db} = context;
    const before = minTime ? isoOf(minTime) : undefined;
    const rows = inbox(context, userId, inboxType).filter(({status, feed}) => {
      const marked = !markup || db.get('StatusMetadata', status.metadata)?.markup === markup;
      const wanted = !feedType || feed.feedType === feedType;
      return marked && wanted && status.type !== ignoreStatusType && (!before || status.createdAt < before);
    });
    return pageOf(rows, {count}).map(row => {
      const answer = inboxRow(context, row);
      const {contributor} = answer.status;
      const group = db.get('Group', row.status.group);
      const member = group && membership(db, db.get('_User', answer.creator.objectId), group.objectId);
      return {
        ...answer,
        contributor: contributor && rawUser(context, contributor.objectId),
        group: group && rawGroup(context, group),
        groupMember: member && rawGroupMember(context, member),
      };
    });
  },

  wexaSearchArticles({searchKey, pageIndex, pageSize = 10}, context) {
    const {db} = context;
    const found = sortLatestPublishedFirst(searchTitles(feedsOfType(db.find('Feed', isPublic), 'article'), searchKey));
    return pageOf(found, {page: pageIndex, pageSize}).map(feed => {
      const creator = rawUser(context, shownAuthor(context, feed));
      return {
        id: feed.objectId,
        title: feed.title,
        category: feed.category,
        relatedActivity: feed.relatedActivity ? {objectId: feed.relatedActivity} : undefined,
        createdAt: feed.pubTime,
        creatorId: creator.objectId,
        creatorName: creator.nickname,
        creatorAvatar: creator.avatar,
        creator,
        readCount: feed.readCount,
        likeDegree: likeDegreeOf(db, feed.objectId),
        totalCommentCount: feedCounts(db, feed).totalCommentCount,
      };
    });
  },

  wexaSearchGroups({searchKey, pageIndex, pageSize = 10, subType}, context) {
    const kinds = subType === 'campus' ? ['campus', 'classSite'] : [subType ?? 'interest'];
    const wanted = searchKey.trim().toLowerCase();
    const found = context.db.find(
      'Group',
      group =>
        kinds.includes(group.subType) && searchableTexts(group).some(word => word.toLowerCase().includes(wanted)),
    );
    const hits = pageOf(sortNewestFirst(found), {page: pageIndex, pageSize}).map(group =>
      rawFoundGroup(context, group),
    );
    return subType === 'campus' ? {groups: hits} : hits;
  },

  wexaSearchFeedsWithinGroup({userId, searchKey, groupId, ...paging}, context) {
    const entries = inbox(context, userId, 'default').filter(({status}) => !groupId || status.group === groupId);
    const found = entries.filter(({feed}) => searchTitles([feed], searchKey).length);
    return {statuses: pageOf(found, paging).map(row => inboxRow(context, row)), totalCnt: found.length};
  },

  wexaFetchFeedBankCategories: (_, {db}) => libraryCategories(db),
  wexaFetchFeedBankCategoryTags: (_, {db}) => libraryFilters(db),
  wexaFetchMatchedLibTags: ({tagName}, {db}) => libraryFilterOfTag(db, tagName),

  wexaFetchBankCategoryFeeds({category, sortBy, sortOrder, searchKey, searchType, tagObject, ...paging}, context) {
    const {db} = context;
    const key = unescaped(searchKey).trim().toLowerCase();
    const holdsKey = (text = '') => text.toLowerCase().includes(key);
    const found = db.find('Feed', feed => {
      if (!isPublicOriginal(feed) || !feed.title || !matchesFilters(db, feed, category, tagObject)) return false;
      if (searchType !== 'author') return holdsKey(feed.title);
      return holdsKey(db.get('_User', shownAuthor(context, feed))?.nickname);
    });
    const sorted =
      sortBy && sortBy !== 'keyword' && sortBy !== 'pubTime'
        ? sortHighestFirst(found, feed => feedCounts(db, feed)[sortBy])
        : sortLatestPublishedFirst(found);
    const feeds = pageOf(sortOrder === 'asc' ? sorted.reverse() : sorted, paging);
    return {
      feedList: feeds.map(feed => feedRecordData(context, feed)),
      userList: authorsOf(context, feeds),
      totalCnt: found.length,
    };
  },
} satisfies Handlers;
