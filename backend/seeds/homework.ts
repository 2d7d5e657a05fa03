import type {Database, Row} from '../database';
import {handIn} from '../groups/homework';
import {idFromName} from '../ids';
import {daysAgo} from '../times';
import {publishAt} from './articles';
import {groupId} from './groups';
import {CORPORA, type HandedIn, TASKS, type Task} from './texts/homework';
import type {Writing} from './texts/writing';

/** The class of the student and the teacher. */
const CLASS = groupId('初中2班', '纸鹤中学');

const DAYS_BETWEEN_TASKS = 3.5;

/** The lowest score for each mark, from 范文 down to 良好. */
const GRADES = [95, 91, 88, 85];

function gradeOf(score: number): number | undefined {
  const place = GRADES.findIndex(least => score >= least);
  return place < 0 ? undefined : place + 1;
}

const corpusId = (name: string) => idFromName(`corpus:${name}`);

function corpora(db: Database, group: string, all: typeof CORPORA) {
  all.forEach(([name, desc], index) => {
    const objectId = corpusId(name);
    const inbox = `corpus-${objectId}`;
    db.create('Corpus', {
      objectId,
      createdAt: daysAgo(82 - index * 3.7),
      name,
      desc,
      group,
      inbox,
      active: 1,
    });
  });
}

/** Creates the homework of the student's class for the last months. Most of it is marked. */
export const seedHomework = (db: Database) => createHomework(db, db.getOrThrow('Group', CLASS), CORPORA, TASKS);

interface Homework {
  title: string;
  by: string;
  handedIn: HandedIn;
  /** Names of the class's sets that contain the homework. Deleted sets are skipped. */
  sets: string[];
}

/** Distinguishes the texts of several pupils who write under the same title. */
export const homeworkName = (title: string, by: string) => `${title}（${by}）`;

/** Hands in a text to a class and to its `sets`, with the teacher's score and remark. */
export function handInText(
  db: Database,
  group: Row<'Group'>,
  {title, by, handedIn, sets}: Homework,
  createdAt: string,
) {
  const [text, score, remark] = handedIn;
  const writing: Writing = {
    name: homeworkName(title, by),
    title,
    by,
    text,
    tags: ['作业'],
    cover: false,
    kind: 'private',
  };
  const {objectId} = publishAt(db, writing, undefined, createdAt);
  const feed = db.update('Feed', objectId, {subCategory: 'homework', homeworkOwners: [group.objectId]});
  const handed = handIn(db, feed, group, undefined, {createdAt});
  if (score) {
    const customMarkup = remark ? [remark] : [];
    db.update('StatusMetadata', handed.metadata!, {score, markup: gradeOf(score), customMarkup});
  }
  for (const set of db.getAll('Corpus', sets.map(corpusId))) {
    if (set.active) handIn(db, feed, group, set.inbox, {createdAt});
  }
  return handed;
}

/** Creates the sets of a class, and the homework that pupils have handed in. `tasks` begins with the newest. */
export function createHomework(db: Database, group: Row<'Group'>, all: typeof CORPORA, tasks: Task[]) {
  corpora(db, group.objectId, all);
  tasks.forEach(([title, sets, texts], task) => {
    Object.entries(texts).forEach(([by, handedIn], index) => {
      handInText(db, group, {title, by, handedIn, sets}, daysAgo(0.2 + task * DAYS_BETWEEN_TASKS + index * 0.3));
    });
  });
}
