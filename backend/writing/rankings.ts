import type {
  DiscoveryPageFunctions,
  RankedComment,
  RankedReview,
  RankedUser,
} from '@/packages/common/contract/discovery';
import type {FeedCounts} from '@/packages/common/contract/feedShapes';
import type {ReadContext} from '../context';
import type {Row} from '../database';
import {rawGroup} from '../groups/responses';
import {distinct, sortHighestFirst} from '../paging';
import {rawUser} from '../people/responses';
import {pick} from '../pick';
import {exactlyDaysAgo} from '../times';
import {isPublicOriginal, shownAuthor} from './access';
import {feedCounts, likeDegreeOf, reviewsOf} from './counts';
import {authorSummary, feedRecordData} from './responses';
import {rawUserDetail} from './userDetails';

type Feed = Row<'Feed'>;
type Board = DiscoveryPageFunctions['wexaFetchFindRankAchvData']['answer']['data'];

const top = <T>(rows: T[], most: number, valueOf: (row: T) => number): T[] =>
  sortHighestFirst(rows, valueOf)
    .slice(0, most)
    .filter(row => valueOf(row) > 0);

/** The values by which articles are ranked, both on the board and in the full rankings. */
export const RANK_VALUE_FUNCTIONS = {
  rankByStarCount: ({score, totalScore}) => score * 10000 + totalScore,
  rankByCommentCount: ({totalSocialCount}) => totalSocialCount,
  rankByReadCount: ({readCount}) => readCount,
  rankByLikeDegree: ({likeDegree}) => likeDegree,
} satisfies Record<string, (counts: FeedCounts) => number>;

/** The best of the last seven days, the current star user (`Star`), and the columns with the most followers. */
export function rankBoard(reader: ReadContext): Board {
  const {db} = reader;
  const since = exactlyDaysAgo(7);
  const isNew = ({pubTime}: {pubTime: string}) => pubTime > since;
  const feeds = db.find('Feed', feed => isPublicOriginal(feed) && isNew(feed));
  const rankedBy = (rule: keyof typeof RANK_VALUE_FUNCTIONS) =>
    top(feeds, 3, feed => RANK_VALUE_FUNCTIONS[rule](feedCounts(db, feed))).map(feed => ({
      feed: feedRecordData(reader, feed),
      creator: authorSummary(reader, shownAuthor(reader, feed)),
    }));
  const authors = rankedAuthors(reader, feeds);
  const reviews = db.find('Feed', isPublicOriginal).flatMap(({objectId}) => reviewsOf(db, objectId).filter(isNew));
  const comments = db
    .find('Comment', {rootType: 'feed'})
    .filter(({createdAt, rootId}) => createdAt > since && articleFields(reader, rootId));
  const likes = ({objectId}: {objectId: string}) => db.count('Like', {parent: objectId});
  return {
    wexaStar: db.find('Star', {curStar: true}).map(({termCnt, starUserId}) => {
      const userInfo = rawUser(reader, starUserId);
      return {star: {termCnt}, userInfo, userDetailInfo: rawUserDetail(reader, userInfo.detail.objectId)};
    }),
    rankByCommentCount: rankedBy('rankByCommentCount'),
    rankByReadCount: rankedBy('rankByReadCount'),
    rankByLikeDegree: rankedBy('rankByLikeDegree'),
    rankByStarCount: rankedBy('rankByStarCount'),
    activeAuthors: top(authors, 5, ({articleCount}) => articleCount),
    popularAuthors: top(authors, 5, ({likeDegree}) => likeDegree),
    reviewRankList: top(reviews, 1, likes).flatMap(review => rankedReview(reader, review)),
    commentRankList: top(comments, 1, likes).flatMap(comment => rankedComment(reader, comment)),
    hotColumn: top(
      db.find('Group', {subType: 'interest'}).map(group => rawGroup(reader, group)),
      3,
      ({followerCount}) => followerCount,
    ).map(({objectId, name, coverImage = '', desc, articCnt, followerCount}) => ({
      objectId,
      name,
      coverImage,
      desc,
      subType: 'interest',
      articCnt,
      followerCount,
    })),
  };
}

export function rankedAuthors({db}: ReadContext, feeds: Feed[]): RankedUser[] {
  const signed = feeds.filter(({anonymousFlag}) => !anonymousFlag);
  return distinct(signed.map(({creator}) => creator)).map(userId => {
    const own = signed.filter(({creator}) => creator === userId);
    const {id, ...author} = authorSummary({db}, userId);
    return {
      ...author,
      userId,
      remark: db.get('UserDetail', author.detailId)?.remark,
      articleCount: own.length,
      likeDegree: own.reduce((total, {objectId}) => total + likeDegreeOf(db, objectId), 0),
    };
  });
}

/** The article of a ranked review or comment; undefined if the article isn't a public original any more. */
function articleFields(reader: ReadContext, feedId: string) {
  const feed = reader.db.get('Feed', feedId);
  if (!feed || !isPublicOriginal(feed)) return undefined;
  const feedCreator = shownAuthor(reader, feed);
  const {nickname} = reader.db.getOrThrow('_User', feedCreator);
  return {feedId, feedTitle: feed.title, feedCreator, feedCreatorName: nickname};
}

export function rankedReview(reader: ReadContext, {objectId, parent, creator, article}: Row<'Review'>): RankedReview[] {
  const {db} = reader;
  const feed = articleFields(reader, parent);
  const writer = pick(db.getOrThrow('_User', creator), ['nickname', 'avatar', 'gender', 'type']);
  if (!feed) return [];
  return [
    {
      ...feed,
      reviewId: objectId,
      reviewCreator: creator,
      reviewCreatorName: writer.nickname,
      reviewCreatorAvatar: writer.avatar,
      reviewCreatorGender: writer.gender,
      reviewCreatorType: writer.type,
      abstract: db.get('Article', article)?.abstract ?? '',
      rankCount: db.count('Like', {parent: objectId}),
    },
  ];
}

export function rankedComment(
  reader: ReadContext,
  {objectId, rootId, creator, abstract}: Row<'Comment'>,
): RankedComment[] {
  const {db} = reader;
  const feed = articleFields(reader, rootId);
  const writer = pick(db.getOrThrow('_User', creator), ['nickname', 'avatar', 'gender', 'type']);
  if (!feed) return [];
  return [
    {
      ...feed,
      commentId: objectId,
      commentCreator: creator,
      commentCreatorName: writer.nickname,
      commentCreatorAvatar: writer.avatar,
      commentCreatorGender: writer.gender,
      commentCreatorType: writer.type,
      abstract,
      rankCount: db.count('Like', {parent: objectId}),
    },
  ];
}
