import type {Database} from '../database';
import {idFromName} from '../ids';
import {isPublicOriginal} from '../writing/access';
import {enterArticle} from './activities';
import {FAVOURITES_ACTIVITY, MESSAGE_ACTIVITY} from './activityData';
import {feedId} from './articles';
import {discuss, type Message} from './discussions';
import {groupId} from './groups';
import {addWinners} from './results';
import {LETTERS} from './texts/letters';

const SPRING = '寄给春天的一封信';

const JUDGES: [nickname: string, intro: string][] = [
  ['沈砚秋', '每年和学生通信一百封，知道一封信最难写的是称呼。'],
  ['裴远山', '专治开头困难。这次他想看看，谁的信不需要开头。'],
  ['陆听潮', '住在海边，收过三只漂流瓶，都没有回信地址。'],
];

/** The groups that show the announcement of 寄给春天的一封信. */
const PLACES = [
  groupId('诗与书信'),
  groupId('海边来信'),
  groupId('教室第三排'),
  groupId('纸鹤中学'),
  groupId('初中2班', '纸鹤中学'),
];

const TO_SPRING: Message[] = [
  ['何以舟', '请问收件地址写哪里？', [['叶知微', '写你家楼下那棵树的名字，它会转交。']]],
  ['唐果', '可以写给去年的春天吗？它欠我一次春游。'],
  ['纪晴川', '我的信写成了菜谱，算不算？', [['叶知微', '春天也要吃饭，算。']]],
  ['秦岭雪', '没有下雪的冬天，要不要也说一声？'],
  ['顾北辰', '四百字以上……标点算字吗？'],
  ['方小圆', '已经寄出，贴了一片银杏叶当邮票。'],
  ['祝余', '建议抄送给香樟。'],
  ['白鹭洲', '写到一半，窗外真的开了一朵。'],
  ['阮知夏', '大学里的春天也收信吗？'],
  ['程野', '跑了两圈，终于想好第一句。'],
  ['许多多', '我帮同桌也领了一张信纸。'],
  ['苏木槿', '写完才发现，收件人其实是外婆。'],
  ['江一苇', '家长可以参加吗？我也有话想对春天说。', [['叶知微', '当然可以，春天不查身份证。']]],
];

const TONIGHT: Message[] = [
  ['林小满', '今晚的月亮是谁咬过一口又放回去的饼。'],
  ['陆听潮', '海把月亮读了很多遍，每一遍都不一样。'],
  ['唐果', '月亮像我的作业，只写了一半。', [['沈砚秋', '另一半明天早上之前升起来。']]],
  ['顾北辰', '月龄十二点三，可惜云量百分之八十。'],
  ['程野', '它跟着我跑了四圈，不喘。'],
];

/** Adds judges, articles, results and comments to the activities. */
export function seedContests(db: Database) {
  const spring = db.getOrThrow('Group', groupId(SPRING));
  const judges = JUDGES.map(([nickname, intro]) => ({user: idFromName(nickname), intro}));
  db.create('ActivityJury', {group: spring.objectId, judges});
  const tags = db.getAll('Group', PLACES).map(({subType, objectId, name}) => `${subType}_${objectId}_1_${name}`);
  db.update('Feed', feedId(`征稿：${SPRING}`), {ctrbTags: tags});
  for (const {objectId} of db.find('Feed', {category: 'activityFeed'})) db.update('Feed', objectId, {isGlobal: true});
  LETTERS.map(({title, text}) => db.getOrThrow('Feed', feedId(title || text)))
    .filter(feed => isPublicOriginal(feed) && feed.feedType === 'article' && !feed.anonymousFlag)
    .forEach((feed, index) => void enterArticle(db, feed, spring, 1 + index / 3));

  for (const ended of db.find('Group', {subType: 'activity', status: 'expired'})) addWinners(db, ended);

  discuss(db, 'feed', feedId(`征稿：${SPRING}`), TO_SPRING);
  discuss(db, 'feed', feedId(`征稿：${MESSAGE_ACTIVITY.name}`), TONIGHT);
  discuss(db, 'feed', feedId(`征稿：${FAVOURITES_ACTIVITY}`), [['孟夏', '舍不得删的，原来都是写错过的。']]);
}
