import type {Database} from '../database';
import {startNextStarTerm} from '../functions/termStars';
import {idFromName} from '../ids';
import {creditPoints, type PointAction} from '../people/points';
import {pictureUrl} from '../pictures';
import {daysAgo, latest} from '../times';
import {groupId} from './groups';

const FIRST_STARS = ['阮知夏', '方小圆', '何以舟', '秦岭雪', '程野', '白鹭洲'];
/** The user who was the star of each term, beginning with the first term. A term has 30 days. */
const STARS = [
  ...FIRST_STARS,
  ...FIRST_STARS,
  ...FIRST_STARS,
  '苏木槿',
  '陆听潮',
  '许多多',
  '顾北辰',
  '祝余',
  '林小满',
];
const STAR_SCHOOLS = Array.from({length: 22}, (_, term) => (term % 2 ? '纸鹤中学' : '潮声中学'));
const MERIT = '本期文章最多，点评最勤。';
const TERM_DAYS = 30;
const TERM = TERM_DAYS * 24 * 3600_000;

const MEDALS = [
  {
    name: '笔耕不辍',
    desc: '授予坚持写作的作者',
    require: '要求：一个学期里，每周都写',
    applyCondition: '由编辑部每学期评选',
    canApply: false,
    holders: ['林小满', '苏木槿', '陆听潮', '许多多'],
  },
  {
    name: '金牌点评',
    desc: '授予认真读别人文章的读者',
    require: '要求：点评被作者点赞二十次以上',
    applyCondition: '达到要求后可以申请',
    canApply: true,
    holders: ['沈砚秋', '裴远山', '温故'],
  },
  {
    name: '摆渡人',
    desc: '授予陪伴学生写作的老师',
    require: '要求：班级主页满一年',
    applyCondition: '由学校推荐',
    canApply: false,
    holders: ['沈砚秋', '裴远山'],
  },
  {
    name: '守夜灯',
    desc: '授予照看社区的人',
    require: '要求：一直都在',
    applyCondition: '不接受申请',
    canApply: false,
    holders: ['站长老周', '叶知微'],
  },
];

/** Credits the points that users have earned in the sample data, and subtracts what they spent on gifts. */
function points(db: Database) {
  for (const {objectId, createdAt} of db.find('_User', ({type}) => type !== 'abstract')) {
    if (objectId !== idFromName('新来的同学')) creditPoints(db, objectId, 'SUPPLEMENT_USERINFO', objectId, {createdAt});
  }
  const deeds: [PointAction, {creator: string; objectId: string; createdAt: string}[]][] = [
    ['postFeed', db.find('Feed')],
    ['postReview', db.find('Review')],
    ['postComment', db.find('Comment')],
    ['addFav', db.find('FeedFav').map(({feed, user, createdAt}) => ({objectId: feed, creator: user, createdAt}))],
  ];
  for (const [deed, rows] of deeds) {
    for (const {creator, objectId, createdAt} of rows) creditPoints(db, creator, deed, objectId, {createdAt});
  }
  for (const {sender, likeDegree, createdAt} of db.find('LikeDetail')) {
    const given = {type: 'payment', action: 'gift', desc: '送出礼物', point: -likeDegree} as const;
    db.create('Integral', {...given, user: sender, createdAt});
  }
  for (const nickname of ['林小满', '沈砚秋', '站长老周']) {
    const lost = {type: 'deduction', action: 'manage', desc: '重复发布，扣除积分', point: -5} as const;
    db.create('Integral', {...lost, user: idFromName(nickname), createdAt: daysAgo(21)});
  }
}

/** The start times of the terms that have no star yet. */
function newTerms(db: Database, className: 'Star' | 'SchoolStar'): string[] {
  const last = Date.parse(latest(db.find(className).map(({createdAt}) => createdAt)));
  const count = Math.floor((Date.now() - last) / TERM) || 0;
  return Array.from({length: count}, (_, index) => new Date(last + (index + 1) * TERM).toISOString());
}

/** Adds a star user and a star school for each term that has begun since the last one, in a repeating order. */
export function addStarsOfNewTerms(db: Database) {
  for (const createdAt of newTerms(db, 'Star')) {
    const term = startNextStarTerm(db, 'Star');
    db.create('Star', {...term, starUserId: idFromName(STARS[(term.termCnt - 1) % STARS.length]), createdAt});
  }
  const schools = db.getAll(
    'Group',
    STAR_SCHOOLS.map(name => groupId(name)),
  );
  if (!schools.length) return;
  for (const createdAt of newTerms(db, 'SchoolStar')) {
    const term = startNextStarTerm(db, 'SchoolStar');
    const {objectId: group} = schools[(term.termCnt - 1) % schools.length];
    db.create('SchoolStar', {...term, group, desc: MERIT, createdAt});
  }
}

export function seedHonours(db: Database) {
  points(db);
  STARS.forEach((nickname, index) => {
    const term = {termCnt: index + 1, curStar: index === STARS.length - 1};
    const createdAt = daysAgo((STARS.length - index - 0.9) * TERM_DAYS);
    db.create('Star', {...term, starUserId: idFromName(nickname), createdAt});
  });
  STAR_SCHOOLS.forEach((name, index) => {
    const term = {termCnt: index + 1, curStar: index === STAR_SCHOOLS.length - 1};
    const createdAt = daysAgo((STAR_SCHOOLS.length - index - 0.9) * TERM_DAYS);
    db.create('SchoolStar', {...term, group: groupId(name), desc: MERIT, createdAt});
  });
  for (const {holders, ...medal} of MEDALS) {
    for (const nickname of holders) {
      db.create('Medal', {...medal, imgUrl: pictureUrl('medal', medal.name), userId: idFromName(nickname)});
    }
  }
}
