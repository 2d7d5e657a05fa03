import type {Database, Row} from '../database';
import {handIn} from '../groups/homework';
import {idOf} from '../ids';
import {daysAgo} from '../times';
import {publish} from './articles';
import {groupId} from './groups';
import {CORPORA, type HandedIn, TASKS} from './texts/homework';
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

function corpora(db: Database): Map<string, Row<'Corpus'>> {
  const sets = CORPORA.map(([name, desc], index) => {
    const objectId = idOf(`corpus:${name}`);
    const inbox = `corpus-${objectId}`;
    return db.create('Corpus', {
      objectId,
      createdAt: daysAgo(82 - index * 3.7),
      name,
      desc,
      group: CLASS,
      inbox,
      active: 1,
    });
  });
  return new Map(sets.map(set => [set.name, set]));
}

/** Homework of the student's class, most of it marked, from this week back to the last months. */
export function homework(db: Database) {
  const group = db.need('Group', CLASS);
  const sets = corpora(db);
  const submit = (title: string, names: string[], by: string, [text, score, remark]: HandedIn, days: number) => {
    const name = `${title}（${by}）`;
    const writing: Writing = {name, title, by, text, tags: ['作业'], cover: false, kind: 'private'};
    const {objectId} = publish(db, writing, undefined, days);
    const feed = db.update('Feed', objectId, {subCategory: 'homework', homeworkOwners: [CLASS]});
    const stored = {createdAt: daysAgo(days)};
    const {metadata} = handIn(db, feed, group, undefined, stored);
    if (score) {
      db.update('StatusMetadata', metadata!, {score, markup: gradeOf(score), customMarkup: remark ? [remark] : []});
    }
    for (const set of names) handIn(db, feed, group, sets.get(set)!.inbox, stored);
  };
  TASKS.forEach(([title, names, texts], task) => {
    Object.entries(texts).forEach(([by, handedIn], index) => {
      submit(title, names, by, handedIn, task * DAYS_BETWEEN_TASKS + index * 0.3);
    });
  });
}
