import type {Database, Row} from '../database';
import {classesOf} from '../groups/members';
import {idFromName} from '../ids';
import {notifyOfComment} from '../notices/comments';
import {placeAndNotify} from '../notices/contributions';
import {creditPoints} from '../people/points';
import {ownerOfVisibleParent} from '../writing/comments';
import {addTarget} from '../writing/targets';
import {feedId, publishAt} from './articles';
import {groupId} from './groups';
import {actingAs} from './notifications';
import type {Writing} from './texts/writing';

/**
 * Whether no article with this title was ever published. If the article was deleted, its author still has the points
 * for publishing it.
 */
export const wasNeverPublished = (db: Database, title: string) =>
  !db.get('Feed', feedId(title)) && !db.first('Integral', {action: 'postFeed', object: feedId(title)});

/** Publishes an article in its author's classes and, if it still exists, in the plate or column named `groupName`. */
export function writeArticle(db: Database, writing: Writing, groupName: string, createdAt: string): Row<'Feed'> {
  const {objectId, creator} = publishAt(db, writing, undefined, createdAt);
  for (const group of [...db.getAll('Group', [groupId(groupName)]), ...classesOf(db, creator)]) {
    const feed = db.getOrThrow('Feed', objectId);
    placeAndNotify(db, feed, group, creator, {createdAt});
    addTarget({db}, feed, group);
  }
  creditPoints(db, creator, 'postFeed', objectId, {createdAt});
  return db.getOrThrow('Feed', objectId);
}

type Place = Pick<Row<'Comment'>, 'parentId' | 'parentType' | 'rootId' | 'rootType' | 'replyTo'>;

export function writeComment(
  db: Database,
  place: Place,
  from: string,
  text: string,
  createdAt: string,
): Row<'Comment'> {
  const context = actingAs(db, idFromName(from));
  const words = {text, abstract: text, atUsers: []};
  const comment = db.create('Comment', {...place, ...words, creator: idFromName(from), createdAt});
  notifyOfComment(context, comment, ownerOfVisibleParent(context, {id: place.parentId, type: place.parentType}));
  return comment;
}

/** The parent of a comment that isn't a reply: an article, or the board of a group. */
export const topLevelParent = (id: string, type: 'feed' | 'group'): Place => ({
  parentId: id,
  parentType: type,
  rootId: id,
  rootType: type,
});

/** The date as titles contain it, such as 3月1日. */
export function dayInWords(time: string): string {
  const day = new Date(time);
  return `${day.getMonth() + 1}月${day.getDate()}日`;
}

/**
 * Takes line number `page` of each list, and begins again after a list's last line. The lengths of the lists have no
 * common divisor, so all combinations occur before one is repeated.
 */
export const pickLines = (lists: string[][], page: number): string[] => lists.map(lines => lines[page % lines.length]);
