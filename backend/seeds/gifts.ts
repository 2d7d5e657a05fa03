import type {Gift} from '@/packages/common/contract/feedShapes';
import {GIFTS} from '@/packages/common/contract/feeds';
import type {Database, Row} from '../database';
import {creditTip} from '../notices/tips';
import {sometimeSince} from '../times';
import {feedId} from './articles';

const TURNS: Gift[] = ['heart', 'heart', 'flower', 'heart', 'dog'];

/** More articles by the teacher 沈砚秋. Half of the tips are for these. */
const OTHERS = ['一本不打分的本子', '毕业十年的学生寄回了他的作文', '下雨天，我把作文课改成了听写雨'];

/** Gives an article a heart, the smallest gift. */
export const giveHeart = (
  db: Database,
  {objectId: feed, creator: receiver}: Pick<Row<'Feed'>, 'objectId' | 'creator'>,
  sender: string,
  createdAt: string,
) => db.create('LikeDetail', {feed, sender, receiver, gift: 'heart', likeDegree: GIFTS.heart.point, createdAt});

/** Gives one article more gifts and tips than fit on one page. */
export function seedGifts(db: Database) {
  const [feed, ...others] = ['批改四十五本作文的晚上', ...OTHERS].map(title => db.getOrThrow('Feed', feedId(title)));
  const readers = db
    .find('_User')
    .filter(({objectId, type}) => !['abstract', 'system'].includes(type) && objectId !== feed.creator);
  // for each reader who gives something, many others only read
  db.update('Feed', feed.objectId, {readCount: feed.readCount + readers.length * 10});
  readers.forEach((payer, index) => {
    const createdAt = sometimeSince(feed.pubTime, payer.nickname);
    const gift = TURNS[index % TURNS.length];
    const given = {feed: feed.objectId, sender: payer.objectId, receiver: feed.creator, createdAt};
    db.create('LikeDetail', {...given, gift, likeDegree: GIFTS[gift].point});
    const tipped = index % 2 ? others[(index >> 1) % others.length] : feed;
    creditTip(db, {payer, feed: tipped, amount: 100 + (index % 5) * 20, createdAt});
  });
}
