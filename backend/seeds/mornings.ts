import type {Database} from '../database';
import {idFromName} from '../ids';
import {applyToContribute} from '../notices/applications';
import {creditPoints} from '../people/points';
import {daysAgo, exactlyDaysAgo} from '../times';
import {publish} from './articles';
import {REFUSAL_REMARKS} from './contributionData';
import {approveAndPlace, recordDecision} from './contributions';
import {createSampleGroup, groupId} from './groups';
import {createReview} from './reactions';
import {MORNING_REVIEWS, MORNINGS} from './texts/mornings';

export const MORNING_COLUMN = '给早晨留一行';
const OWNER = '裴远山';

/** Nicknames of the authors. Those who write more appear several times. */
const WRITERS = [
  ...['季青禾', '霍然', '池鱼', '施施然', '季青禾', '池鱼', '杜若', '霍然', '骆南枝', '池鱼'],
  ...['季青禾', '邵北', '杜若', '钱塘月', '池鱼'],
];

const REJECTED = 5;
const ACCEPTED = 3;

/**
 * Creates a column, and requests that it accepts several pages of short texts, some with a review. Most requests are
 * still undecided.
 */
export function seedMorningColumn(db: Database) {
  const desc = '不超过一百字，写完再去上学。';
  createSampleGroup(
    db,
    {subType: 'interest', status: 'recognized', name: MORNING_COLUMN, owner: OWNER, desc},
    daysAgo(130),
  );
  const column = db.getOrThrow('Group', groupId(MORNING_COLUMN));
  MORNINGS.forEach(([title, text], index) => {
    const days = 40 + index / 2;
    const by = WRITERS[(index * 4) % WRITERS.length];
    const feed = publish(db, {title, by, text, tags: ['随笔'], cover: false}, undefined, days);
    applyToContribute(db, feed, column, feed.creator, daysAgo(days - 0.1));
    if (index % 4 === 0) {
      const [score, words] = MORNING_REVIEWS[index / 4];
      createReview(db, {title, from: OWNER, score, text: words}, daysAgo(days - 0.2));
    }
    if (index < REJECTED) recordDecision(db, feed, column, 'rejected', REFUSAL_REMARKS[index % REFUSAL_REMARKS.length]);
    else if (index < REJECTED + ACCEPTED) approveAndPlace(db, feed, column);
    // dated now, so that the owner and his columns have points even on the first day of a month
    if (index < ACCEPTED) creditPoints(db, idFromName(OWNER), 'addFav', feed.objectId, {createdAt: exactlyDaysAgo(0)});
  });
}
