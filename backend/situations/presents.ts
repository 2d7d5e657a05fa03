import type {Gift} from '@/packages/common/contract/feedShapes';
import {GIFTS} from '@/packages/common/contract/feeds';
import type {Database} from '../database';
import {tip} from '../notices/tips';
import {sometimeSince} from '../times';
import {feedId} from './articles';

const TURNS: Gift[] = ['heart', 'heart', 'flower', 'heart', 'dog'];

/** One article moved everybody: its gifts and its tips fill more than a page. */
export function presents(db: Database) {
  const feed = db.need('Feed', feedId('批改四十五本作文的晚上'));
  const readers = db.find('_User').filter(({objectId, type}) => type !== 'abstract' && objectId !== feed.creator);
  readers.forEach((payer, index) => {
    const createdAt = sometimeSince(feed.pubTime, payer.nickname);
    const gift = TURNS[index % TURNS.length];
    const given = {feed: feed.objectId, sender: payer.objectId, receiver: feed.creator, createdAt};
    db.create('LikeDetail', {...given, gift, likeDegree: GIFTS[gift].point});
    tip(db, {payer, feed, amount: 100 + (index % 5) * 20, createdAt});
  });
}
