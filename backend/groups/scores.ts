import type {Database, Row} from '../database';
import {byHighest} from '../paging';
import {metadataOf} from './placing';

const POINTS_FOR_A_STAR = 20;

/** What a text got last in a class: a score, or the stars of somebody who runs it. */
export function scoreIn(db: Database, metadata: Row<'StatusMetadata'>): number {
  const {score, scoreTime = '', contentId, groupId: group} = metadata;
  if (db.get('Group', group)?.subType !== 'classSite') return score;
  const isTeacher = (user: string) => db.first('GroupMember', {user, group, isAdmin: true}) !== undefined;
  const ofTeachers = db
    .find('Review', {parent: contentId})
    .filter(({article, creator, pubTime}) => article && pubTime > scoreTime && isTeacher(creator));
  const [last] = byHighest(ofTeachers, ({pubTime}) => pubTime);
  return last ? last.score * POINTS_FOR_A_STAR : score;
}

/** Gives a text a score, which holds until a later review. */
export function setScore(db: Database, metadata: string, score: number) {
  // a review's time comes from the database, too, which may be ahead of the clock
  const {updatedAt: scoreTime} = db.update('StatusMetadata', metadata, {score});
  db.update('StatusMetadata', metadata, {scoreTime});
}

/** What texts got so far stays when somebody begins or ends to run their class. */
export function keepScores(db: Database, {objectId: group, subType}: Row<'Group'>, user: string) {
  if (subType !== 'classSite') return;
  for (const {parent} of db.find('Review', {creator: user})) {
    const held = metadataOf(db, parent, group);
    if (held) setScore(db, held.objectId, scoreIn(db, held));
  }
}
