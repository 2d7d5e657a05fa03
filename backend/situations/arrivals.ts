import type {Database, Row} from '../database';
import {classesOf} from '../groups/members';
import {place} from '../groups/placing';
import {idOf} from '../ids';
import {notifyOfComment} from '../notices/comments';
import {credit} from '../people/points';
import {needParent} from '../writing/comments';
import {feedId, publishAt} from './articles';
import {groupId} from './groups';
import type {Writing} from './texts/writing';
import {actingAs} from './told';

/** Who wrote an article has points for it, also when it was deleted since; some of the first days have none. */
export const isNew = (db: Database, title: string) =>
  !db.get('Feed', feedId(title)) && !db.first('Integral', {action: 'postFeed', object: feedId(title)});

/** On a plate or in a column, if that is still there, and in the classes of its writer. */
export function write(db: Database, writing: Writing, holder: string, createdAt: string): Row<'Feed'> {
  const feed = publishAt(db, writing, db.get('Group', groupId(holder)) && holder, createdAt);
  for (const held of classesOf(db, feed.creator)) place(db, feed, held, feed.creator, {createdAt});
  credit(db, feed.creator, 'postFeed', feed.objectId, {createdAt});
  return feed;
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
