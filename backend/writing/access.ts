import {REFUSALS} from '@/packages/common/contract/refusals';
import {ANONYMOUS_NICK_NAME} from '@/packages/common/contract/shapes';
import type {Reader} from '../context';
import type {Database, Row} from '../database';
import {fail} from '../errors';
import {isGroupEditor, isManager} from '../groups/members';
import {placementsOf} from '../groups/placing';
import {idOf} from '../ids';
import {createUser} from '../people/accounts';
import {isAllowed} from '../people/roles';
import './rows';

type Feed = Row<'Feed'>;

/** The one author that anonymous articles show. */
function anonymousId(db: Database): string {
  const objectId = idOf(ANONYMOUS_NICK_NAME);
  if (!db.get('_User', objectId)) {
    createUser(db, {objectId, username: objectId, nickname: ANONYMOUS_NICK_NAME, type: 'system'});
  }
  return objectId;
}

export const isAuthor = ({me}: Reader, {creator}: Pick<Feed, 'creator'>) => creator === me?.objectId;

/** The author as the caller may know him. */
export const shownAuthor = (reader: Reader, feed: Feed): string =>
  feed.anonymousFlag && !isAuthor(reader, feed) ? anonymousId(reader.db) : feed.creator;

/** Whether the caller may know that this feed is there. Homework is seen by those who run the class. */
export function canSee(reader: Reader, feed: Feed): boolean {
  if (feed.active === 0) return false;
  if (isAuthor(reader, feed)) return true;
  if (!feed.article) return false;
  return !feed.privacy || feed.homeworkOwners.some(group => isManager(reader.db, reader.me, group));
}

/**
 * Whether the caller edits a class that has this feed as homework, or a group into which the author brought it himself.
 * Everybody can make a column and collect in it what others wrote.
 */
export const isItsEditor = ({db, me}: Reader, {objectId, creator, homeworkOwners}: Feed): boolean =>
  homeworkOwners.some(group => isGroupEditor(db, me, group)) ||
  placementsOf(db, objectId).some(
    ({group = '', contributor}) => contributor === creator && isGroupEditor(db, me, group),
  );

/** The feed, when the caller may see it; a removed one is gone for everybody. */
export function needFeed(reader: Reader, feedId: string): Feed {
  const feed = reader.db.need('Feed', feedId);
  if (feed.active === 0) fail(REFUSALS.feedDeleted);
  return canSee(reader, feed) ? feed : fail(403);
}

/** Refuses to put back a text that somebody else took away. The last version of an emptied feed says who it was. */
export function requireNotTaken({db, me}: Reader, {active, articles, creator}: Feed) {
  const takenBy = active === 2 ? db.get('Article', articles.at(-1))?.creator : me?.objectId;
  if (takenBy === me?.objectId || isAllowed(db, me, 'RECOVER_ARTICLE_VERSION')) return;
  fail(REFUSALS.contribution, takenBy === creator ? '此文章已被删除' : '该文章已被管理员删除');
}

/** Whether a feed is for the whole platform. Only some may widen it so far, and nobody takes that back. */
export const isForAll = ({db, me}: Reader, isWanted?: boolean, held?: Feed): boolean =>
  Boolean(held?.isGlobal || (isWanted && isAllowed(db, me, 'POST_ACTIVITY_INTO_ALL_PAGE')));

export const isPublic = ({active, privacy, article}: Feed) => active !== 0 && !privacy && Boolean(article);

/** What the lists of a group hold: also notices and reprints. */
export const isWhole = (feed: Feed) => isPublic(feed) && feed.active === 1;

/** What rankings, flows, recommendations and the counts of an author hold. */
export const isPublicOriginal = (feed: Feed) => isWhole(feed) && feed.category === 'originalFeed';

/** The feeds of somebody, as far as the caller may connect them with him. */
export const feedsOf = (reader: Reader, creator: string): Feed[] =>
  reader.db
    .find('Feed', {creator})
    .filter(feed => canSee(reader, feed) && (!feed.anonymousFlag || isAuthor(reader, feed)));
