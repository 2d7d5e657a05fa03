import type {Database, Row} from '../database';
import {classesOf} from '../groups/members';
import {idOf} from '../ids';
import {notifyOfComment} from '../notices/comments';
import {takeIn} from '../notices/contributions';
import {credit} from '../people/points';
import {needParent} from '../writing/comments';
import {addTarget} from '../writing/targets';
import {feedId, publishAt} from './articles';
import {groupId} from './groups';
import type {Writing} from './texts/writing';
import {actingAs} from './told';

/** Who wrote an article has points for it, also when it was deleted since; some of the first days have none. */
export const isNew = (db: Database, title: string) =>
  !db.get('Feed', feedId(title)) && !db.first('Integral', {action: 'postFeed', object: feedId(title)});

/** On a plate or in a column, if that is still there, and in the classes of its writer. */
export function write(db: Database, writing: Writing, holder: string, createdAt: string): Row<'Feed'> {
  const {objectId, creator} = publishAt(db, writing, undefined, createdAt);
  for (const group of [...db.getAll('Group', [groupId(holder)]), ...classesOf(db, creator)]) {
    const feed = db.need('Feed', objectId);
    takeIn(db, feed, group, creator, {createdAt});
    addTarget({db}, feed, group);
  }
  credit(db, creator, 'postFeed', objectId, {createdAt});
  return db.need('Feed', objectId);
}

type Place = Pick<Row<'Comment'>, 'parentId' | 'parentType' | 'rootId' | 'rootType' | 'replyTo'>;

export function say(db: Database, place: Place, from: string, text: string, createdAt: string): Row<'Comment'> {
  const context = actingAs(db, idOf(from));
  const words = {text, abstract: text, atUsers: []};
  const comment = db.create('Comment', {...place, ...words, creator: idOf(from), createdAt});
  notifyOfComment(context, comment, needParent(context, {id: place.parentId, type: place.parentType}));
  return comment;
}

/** Right under an article, or on the board of a group. */
export const under = (id: string, type: 'feed' | 'group'): Place => ({
  parentId: id,
  parentType: type,
  rootId: id,
  rootType: type,
});

/** A day as titles name it. */
export function dayInWords(time: string): string {
  const day = new Date(time);
  return `${day.getMonth() + 1}月${day.getDate()}日`;
}

/**
 * A line of each kind. The numbers of lines have no common divisor, so that a text comes again only when all were there;
 * neighbours share no line.
 */
export const linesOf = (kinds: string[][], page: number): string[] => kinds.map(lines => lines[page % lines.length]);
