import type {Gift} from '@/packages/common/contract/feedShapes';
import type {Database} from '../database';
import {tip} from '../notices/tips';
import {daysAgo} from '../times';
import {feedId} from './articles';

const TURNS: {gift: Gift; likeDegree: number}[] = [
  {gift: 'heart', likeDegree: 1},
  {gift: 'heart', likeDegree: 1},
  {gift: 'flower', likeDegree: 5},
  {gift: 'heart', likeDegree: 1},
  {gift: 'dog', likeDegree: 50},
];

/** One article moved everybody: its gifts and its tips fill more than a page. */
export function presents(db: Database) {
  const feed = db.need('Feed', feedId('批改四十五本作文的晚上'));
  const readers = db.find('_User').filter(({objectId, type}) => type !== 'abstract' && objectId !== feed.creator);
  readers.forEach((payer, index) => {
    const createdAt = daysAgo(1 + index / 2);
    const given = {feed: feed.objectId, sender: payer.objectId, receiver: feed.creator, createdAt};
    db.create('LikeDetail', {...given, ...TURNS[index % TURNS.length]});
    tip(db, {payer, feed, amount: 100 + (index % 5) * 20, createdAt});
  });
}
