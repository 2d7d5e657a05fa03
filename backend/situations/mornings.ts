import type {Database} from '../database';
import {place} from '../groups/placing';
import {apply} from '../notices/applications';
import {daysAgo} from '../times';
import {addTarget} from '../writing/targets';
import {publish} from './articles';
import {REMARKS} from './contributionData';
import {decide} from './contributions';
import {group, groupId} from './groups';
import {review} from './responses';

const COLUMN = '给早晨留一行';
const OWNER = '裴远山';

/** What each of them sees of any morning. */
const WRITERS: [nickname: string, sight: string][] = [
  ['季青禾', '桥下的水还没有醒，我先替它看了一眼天色。'],
  ['池鱼', '书包比昨天轻，因为我把没写完的那一页留在了桌上。'],
  ['杜若', '风从衣领里进来，又从袖口里出去，好像只是路过。'],
  ['霍然', '我数了三遍台阶，每一遍都多出一级。'],
  ['施施然', '妈妈说慢一点，我就真的慢了一点。'],
  ['钱塘月', '有人在远处喊名字，不是我的，可我还是回了头。'],
  ['骆南枝', '鞋带散了两次，第二次我才发现天已经亮了。'],
  ['邵北', '我什么也没想，这大概是一天里最奢侈的事。'],
];

const PLACES: [title: string, text: string][] = [
  ['六点半的操场', '跑道上只有一圈白线，还没有人把它踩弯。'],
  ['早点摊前', '蒸笼一掀，老板就不见了，过一会儿又从白汽里走出来。'],
  ['第一班公交', '司机先生对每一个人说早，对空座位也点了点头。'],
  ['窗台上的雾', '我写了一个字，它自己慢慢流下去，变成了另一个字。'],
  ['校门口的猫', '它比值日生来得早，也比值日生认真。'],
  ['晾衣绳', '昨晚的衣服站了一夜，今天早上终于可以坐下了。'],
  ['楼道里的灯', '我咳嗽一声，它就亮了，像被吓了一跳。'],
  ['没拉开的窗帘', '光从底下那条缝里伸进来，一点一点地找我的拖鞋。'],
  ['赶作业的早自习', '整个教室只有写字的声音，谁也不好意思翻书太响。'],
];

const REVIEWS: [score: number, text: string][] = [
  [5, '短，却有一整个早晨在里面。最后一句不必改。'],
  [4, '画面很准。如果再多一个声音，就更像早晨了。'],
  [3, '开头很好，后面有些着急，像赶着去上课。'],
  [2, '只写了天气，还没有写到你自己。再试一次？'],
];

const REJECTED = 5;
const TAKEN = 3;

/** A column where several pages of short texts wait, with and without stars; some were taken, some weren't. */
export function mornings(db: Database) {
  const desc = '不超过一百字，写完再去上学。';
  group(db, {subType: 'interest', status: 'recognized', name: COLUMN, owner: OWNER, desc}, daysAgo(130));
  const column = db.need('Group', groupId(COLUMN));
  const texts = PLACES.flatMap(([place, text]) =>
    WRITERS.map(([by, sight]) => ({title: `${place}（${by}）`, by, text: `${text}\n${sight}`})),
  );
  texts.forEach((text, index) => {
    const days = 40 + index / 2;
    const feed = publish(db, {...text, tags: ['随笔'], cover: false}, undefined, days);
    apply(db, feed, column, feed.creator, daysAgo(days - 0.1));
    if (index % 4 === 0) {
      const [score, words] = REVIEWS[(index / 4) % REVIEWS.length];
      review(db, {title: text.title, from: OWNER, score, text: words}, daysAgo(days - 0.2));
    }
    if (index < REJECTED) decide(db, feed, column, 'rejected', REMARKS[index % REMARKS.length]);
    else if (index < REJECTED + TAKEN) {
      decide(db, feed, column, 'approved');
      place(db, feed, column, feed.creator, {createdAt: daysAgo(days - 0.3)});
      addTarget({db}, feed, column);
    }
  });
}
