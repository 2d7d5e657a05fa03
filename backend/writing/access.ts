import {ERROR_CODES} from '@/packages/common/contract/refusals';
import {ANONYMOUS_NICK_NAME} from '@/packages/common/contract/shapes';
import type {ReadContext} from '../context';
import type {Database, Row} from '../database';
import {fail} from '../errors';
import {isGroupEditor, isManager} from '../groups/members';
import {placementsOf} from '../groups/placements';
import {idFromName} from '../ids';
import {createUser} from '../people/accounts';
import {isAllowed} from '../people/roles';
import './rows';

type Feed = Row<'Feed'>;

/** The account that readers see as the author of all anonymous articles. */
function anonymousId(db: Database): string {
  const objectId = idFromName(ANONYMOUS_NICK_NAME);
  if (!db.get('_User', objectId)) {
    createUser(db, {objectId, username: objectId, nickname: ANONYMOUS_NICK_NAME, type: 'system'});
  }
  return objectId;
}

export const isAuthor = ({me}: ReadContext, {creator}: Pick<Feed, 'creator'>) => creator === me?.objectId;

/** The author's id as the reader may see it: a placeholder for anonymous articles. */
export const shownAuthor = (reader: ReadContext, feed: Feed): string =>
  feed.anonymousFlag && !isAuthor(reader, feed) ? anonymousId(reader.db) : feed.creator;

/** Whether the reader may know that the article exists. The managers of a class also see its private homework. */
export function canSee(reader: ReadContext, feed: Feed): boolean {
  if (feed.active === 0) return false;
  if (isAuthor(reader, feed)) return true;
  if (!feed.article) return false;
  return !feed.privacy || feed.homeworkOwners.some(group => isManager(reader.db, reader.me, group));
}

/**
 * Whether the reader edits a class that has the article as homework, or a group to which its author has contributed it.
 * Groups to which others have added the article don't count: any user could create a column and add it.
 */
export const editsGroupOfFeed = ({db, me}: ReadContext, {objectId, creator, homeworkOwners}: Feed): boolean =>
  homeworkOwners.some(group => isGroupEditor(db, me, group)) ||
  placementsOf(db, objectId).some(
    ({group = '', contributor}) => contributor === creator && isGroupEditor(db, me, group),
  );

export function requireFeed(reader: ReadContext, feedId: string): Feed {
  const feed = reader.db.getOrThrow('Feed', feedId);
  if (feed.active === 0) fail(ERROR_CODES.feedDeleted);
  return canSee(reader, feed) ? feed : fail(403);
}

/**
 * Refuses to restore a text that somebody else has deleted, unless the caller may recover versions. The creator of the
 * article's last version is the user who has deleted the text.
 */
export function requireNotRemovedByOthers({db, me}: ReadContext, {active, articles, creator}: Feed) {
  const deletedBy = active === 2 ? db.get('Article', articles.at(-1))?.creator : me?.objectId;
  if (deletedBy === me?.objectId || isAllowed(db, me, 'RECOVER_ARTICLE_VERSION')) return;
  fail(ERROR_CODES.contribution, deletedBy === creator ? '此文章已被删除' : '该文章已被管理员删除');
}

/** Whether an article is for the whole platform. Only some users may choose that, and nobody can undo it. */
export const resolveIsGlobal = ({db, me}: ReadContext, isWanted?: boolean, existing?: Feed): boolean =>
  Boolean(existing?.isGlobal || (isWanted && isAllowed(db, me, 'POST_ACTIVITY_INTO_ALL_PAGE')));

export const isPublic = ({active, privacy, article}: Feed) => active !== 0 && !privacy && Boolean(article);

/** Whether the article is public and its text wasn't deleted. Notices and reprints count, too. */
export const isPublicWithText = (feed: Feed) => isPublic(feed) && feed.active === 1;

/** Whether the article counts for rankings, recommendations, the library and the statistics of its author. */
export const isPublicOriginal = (feed: Feed) => isPublicWithText(feed) && feed.category === 'originalFeed';

/** The user's articles that the reader may see, without anonymous ones by others. */
export const visibleFeedsOf = (reader: ReadContext, creator: string): Feed[] =>
  reader.db
    .find('Feed', {creator})
    .filter(feed => canSee(reader, feed) && (!feed.anonymousFlag || isAuthor(reader, feed)));
