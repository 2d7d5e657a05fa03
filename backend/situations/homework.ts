import type {Database, Row} from '../database';
import {handIn} from '../groups/homework';
import {idOf} from '../ids';
import {daysAgo} from '../times';
import {publish} from './articles';
import {groupId} from './groups';
import {CORPORA, type HandedIn, TASKS, type Task} from './texts/homework';
import type {Writing} from './texts/writing';

/** The class of the student and the teacher. */
const CLASS = groupId('初中2班', '纸鹤中学');

const DAYS_BETWEEN_TASKS = 3.5;

/** From a model text down to a good one. */
const GRADES = [95, 91, 88, 85];

/** The grade that belongs to a score; the others have none. */
function gradeOf(score: number): number | undefined {
  const place = GRADES.findIndex(least => score >= least);
  return place < 0 ? undefined : place + 1;
}

function corpora(db: Database, group: string, all: typeof CORPORA): Map<string, Row<'Corpus'>> {
  const sets = all.map(([name, desc], index) => {
    const objectId = idOf(`corpus:${name}`);
    const inbox = `corpus-${objectId}`;
    return db.create('Corpus', {
      objectId,
      createdAt: daysAgo(82 - index * 3.7),
      name,
      desc,
      group,
      inbox,
      active: 1,
    });
  });
  return new Map(sets.map(set => [set.name, set]));
}

/** Homework of the student's class, most of it marked, from this week back to the last months. */
export const homework = (db: Database) => assign(db, db.need('Group', CLASS), CORPORA, TASKS);

/** What the members of a class handed in, the newest first. */
export function assign(db: Database, group: Row<'Group'>, all: typeof CORPORA, tasks: Task[]) {
  const sets = corpora(db, group.objectId, all);
  const submit = (title: string, names: string[], by: string, [text, score, remark]: HandedIn, days: number) => {
    const name = `${title}（${by}）`;
    const writing: Writing = {name, title, by, text, tags: ['作业'], cover: false, kind: 'private'};
    const {objectId} = publish(db, writing, undefined, days);
    const feed = db.update('Feed', objectId, {subCategory: 'homework', homeworkOwners: [group.objectId]});
    const stored = {createdAt: daysAgo(days)};
    const {metadata} = handIn(db, feed, group, undefined, stored);
    if (score) {
      db.update('StatusMetadata', metadata!, {score, markup: gradeOf(score), customMarkup: remark ? [remark] : []});
    }
    for (const set of names) handIn(db, feed, group, sets.get(set)!.inbox, stored);
  };
  tasks.forEach(([title, names, texts], task) => {
    Object.entries(texts).forEach(([by, handedIn], index) => {
      submit(title, names, by, handedIn, task * DAYS_BETWEEN_TASKS + index * 0.3);
    });
  });
}
