import type {AuthorCategory, ContentListFunctions, RankPeriod, RankRow} from '@/packages/common/contract/contentLists';
import type {FeedRecordData, FeedRow} from '@/packages/common/contract/feedShapes';
import type {ReadContext} from '../context';
import type {Database, Row} from '../database';
import {requireGroup} from '../groups/members';
import {listedPlacements, placementsInGroup} from '../groups/placements';
import {stageOf} from '../groups/stages';
import {pageOf, sortHighestFirst} from '../paging';
import {pick} from '../pick';
import {exactlyDaysAgo} from '../times';
import {isPublicOriginal, isPublicWithText, shownAuthor} from './access';
import {reviewsOf} from './counts';
import {RANK_VALUE_FUNCTIONS, rankedAuthors, rankedComment, rankedReview} from './rankings';
import {feedListRow, feedRecordData} from './responses';

type Feed = Row<'Feed'>;
type RankRequest = ContentListFunctions['wexaFetchRankDatas']['params'];
type Page = ContentListFunctions['wexaFetchRankDatas']['answer'];

const DAYS: {[period in RankPeriod]?: number} = {daily: 1, weekly: 7, monthly: 30};

const beginOf = (period: RankPeriod = 'All') => (DAYS[period] ? exactlyDaysAgo(DAYS[period]) : '');

/**
 * Parents and users of type "other" are in the category "Other". Anonymous authors, and students who are neither in
 * junior nor in senior high school, are only in "All".
 */
export function isAuthorInCategory(reader: ReadContext, feed: Feed, category: AuthorCategory = 'All'): boolean {
  if (category === 'All') return true;
  const {type, detail} = reader.db.getOrThrow('_User', shownAuthor(reader, feed));
  if (type === 'teacher') return category === 'Teacher';
  if (type === 'parent' || type === 'other') return category === 'Other';
  const stage = type === 'normal' && stageOf(reader.db.getOrThrow('UserDetail', detail).grade);
  return (stage === '初中' && category === 'JuniorMiddle') || (stage === '高中' && category === 'SeniorHigh');
}

const RULES: {[rule: string]: (feed: FeedRecordData) => number | string} = {
  ...RANK_VALUE_FUNCTIONS,
  rankByGroupFeedStar: ({score}) => score,
  rankByLikeCount: ({likeDegree}) => likeDegree,
  rankByFavCount: ({favCount}) => favCount,
  rankByReplyTime: ({replyTime = ''}) => replyTime,
};

/** Leaves out rows whose value is 0 or ''. */
const ranked = <T>(rows: T[], valueOf: (row: T) => number | string) => sortHighestFirst(rows.filter(valueOf), valueOf);

interface Placed {
  feed: Feed;
  /** The article's entry in the group whose ranking was requested. */
  status?: Row<'Status'>;
}

function articlePage(reader: ReadContext, found: Placed[], {rule = '', ...paging}: RankRequest): Page {
  const valueOf = RULES[rule] ?? (({commentCount}) => commentCount);
  const rows = found.map(row => ({...row, value: valueOf(feedRecordData(reader, row.feed))}));
  const sorted = ranked(rows, ({value}) => value);
  const datas: FeedRow[] = pageOf(sorted, paging).map(({feed, status}) => feedListRow(reader, feed, status));
  return {datas, totalCnt: sorted.length};
}

const page = (rows: RankRow[], paging: RankRequest): Page => ({datas: pageOf(rows, paging), totalCnt: rows.length});

const publicSince = (db: Database, since: string) =>
  db.find('Feed', feed => isPublicOriginal(feed) && feed.pubTime > since);

/** The articles in a group, latest placed first, each with its `Status`. Articles whose text was deleted are missing. */
export const articlesIn = (db: Database, group: Pick<Row<'Group'>, 'abstUser'>): Required<Placed>[] =>
  placementsInGroup(db, group).flatMap(status => {
    const feed = db.get('Feed', status.content);
    return feed && isPublicWithText(feed) ? [{feed, status}] : [];
  });

const likesOf =
  ({db}: ReadContext) =>
  ({objectId}: {objectId: string}) =>
    db.count('Like', {parent: objectId});

/** The rankings by type; `since` is the beginning of the period. */
const RANKINGS: {[type in RankRequest['type']]: (reader: ReadContext, asked: RankRequest, since: string) => Page} = {
  RANK_ARTICLE(reader, asked, since) {
    const feeds = publicSince(reader.db, since).filter(feed => isAuthorInCategory(reader, feed, asked.category));
    const found = feeds.map(feed => ({feed}));
    return articlePage(reader, found, asked);
  },

  RANK_GROUP_ARTICLE(reader, asked, since) {
    const placed = articlesIn(reader.db, requireGroup(reader.db, asked.groupId ?? ''));
    const recent = placed.filter(({feed, status}) => isPublicOriginal(feed) && status.createdAt > since);
    return articlePage(reader, recent, asked);
  },

  RANK_USER(reader, asked, since) {
    const field = asked.rule === 'rankByArticleCount' ? 'articleCount' : 'likeDegree';
    const authors = ranked(rankedAuthors(reader, publicSince(reader.db, since)), author => author[field]);
    return page(authors, asked);
  },

  RANK_REVIEW(reader, asked, since) {
    const {db} = reader;
    const reviews = db.find('Feed', isPublicOriginal).flatMap(({objectId}) => reviewsOf(db, objectId));
    const recent = reviews.filter(({pubTime}) => pubTime > since);
    const rows = ranked(recent, likesOf(reader)).flatMap(review => rankedReview(reader, review));
    return page(rows, asked);
  },

  RANK_COMMENT(reader, asked, since) {
    const comments = reader.db.find('Comment', {rootType: 'feed'}).filter(({createdAt}) => createdAt > since);
    const rows = ranked(comments, likesOf(reader)).flatMap(comment => rankedComment(reader, comment));
    return page(rows, asked);
  },

  RANK_GROUP({db}, asked) {
    const columns = db.find('Group', {subType: 'interest'}).map(group => ({
      ...pick(group, ['name', 'coverImage']),
      groupId: group.objectId,
      articleCnt: listedPlacements(db, group).length,
    }));
    const rows = ranked(columns, ({articleCnt}) => articleCnt);
    return page(rows, asked);
  },
};

export const rankPage = (reader: ReadContext, asked: RankRequest): Page =>
  RANKINGS[asked.type](reader, asked, beginOf(asked.period));
