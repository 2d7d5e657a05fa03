import type {Context} from '../context';
import type {Database, Tables} from '../database';
import {dayOf, monthOf, today} from '../times';
import './rows';

interface PointRule {
  point: number;
  desc: string;
  /** How many times a day the action earns points; unlimited by default. */
  daily?: number;
}

/** What each action earns, once for each object. */
const POINT_RULES = {
  postFeed: {point: 5, desc: '发布文章'},
  postReview: {point: 3, desc: '点评文章'},
  postComment: {point: 1, desc: '发表评论', daily: 10},
  addFav: {point: 1, desc: '收藏文章'},
  share: {point: 1, desc: '分享文章'},
  readFeed: {point: 1, desc: '浏览文章', daily: 10},
  follow: {point: 5, desc: '关注用户', daily: 1},
  SUPPLEMENT_USERINFO: {point: 50, desc: '完善个人资料'},
} satisfies Record<string, PointRule>;

export type PointAction = keyof typeof POINT_RULES;

export const creditPoints = (
  db: Database,
  user: string,
  action: PointAction,
  object: string,
  more: {platform?: string; createdAt?: string} = {},
) => {
  const {point, desc} = POINT_RULES[action];
  return db.create('Integral', {type: 'income', action, desc, point, user, object, ...more});
};

/**
 * Credits the caller and returns the points. Returns undefined for visitors, above the daily limit, and if the object
 * has already earned points.
 */
export function earn(
  {db, me}: Pick<Context, 'db' | 'me'>,
  action: PointAction,
  object: string,
  platform?: string,
): number | undefined {
  if (!me) return undefined;
  const {daily = Number.POSITIVE_INFINITY}: PointRule = POINT_RULES[action];
  const user = me.objectId;
  const before = db.find('Integral', {user, action});
  const fromToday = before.filter(({createdAt}) => dayOf(createdAt) === today());
  if (before.some(row => row.object === object) || fromToday.length >= daily) return undefined;
  return creditPoints(db, user, action, object, {platform}).point;
}

const total = (entries: Pick<Tables['Integral'], 'point'>[]) => entries.reduce((sum, {point}) => sum + point, 0);

export const pointsOf = ({db}: Pick<Context, 'db'>, user: string) => total(db.find('Integral', {user}));

/** All points that the user has ever earned, and those that are left. */
export const pointTotals = (db: Database, user: string) => ({
  cumulativePoint: total(db.find('Integral', {user, type: 'income'})),
  availablePoint: pointsOf({db}, user),
});

/** Points earned this month, without subtracting those spent. */
export const pointsThisMonth = (db: Database, user: string) =>
  total(
    db.find('Integral', {user, type: 'income'}).filter(({createdAt}) => monthOf(createdAt) === monthOf(Date.now())),
  );
