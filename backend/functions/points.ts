import type {RawIntegralDetail} from '@/packages/common/contract/points';
import {requireSelf} from '../context';
import type {Row} from '../database';
import {fail} from '../errors';
import {isoOf, pageOf, sortNewestFirst} from '../paging';
import {pointRanking, rankOf} from '../people/pointRanking';
import {earn, pointsOf, pointTotals} from '../people/points';
import {requirePermission} from '../people/roles';
import {pick} from '../pick';
import {userWithDetail} from '../writing/userDetails';
import type {Handlers} from './handlers';

const rawIntegralDetail = ({user, ...entry}: Row<'Integral'>): RawIntegralDetail => ({
  ...pick(entry, ['objectId', 'type', 'desc', 'action', 'point', 'platform', 'createdAt', 'updatedAt']),
  user: {objectId: user},
});

export const pointFunctions = {
  wexaFetchUserIntegralDetails({userId, actionType, maxTime, minTime, page, count = 10}, context) {
    const {db} = context;
    if (context.requireMe().objectId !== userId) requirePermission(context, 'MANAGE_INTEGRAL');
    const entries = sortNewestFirst(
      db.find('Integral', actionType ? {user: userId, type: actionType} : {user: userId}),
    );
    const asked = entries.filter(
      ({createdAt}) => (!maxTime || createdAt > isoOf(maxTime)) && (!minTime || createdAt < isoOf(minTime)),
    );
    return {
      integralDetails: pageOf(asked, {page, count}).map(rawIntegralDetail),
      ...pointTotals(db, userId),
      totalCnt: entries.length,
    };
  },

  wexaHandleIntegral({constraintId, action, payload}, context) {
    const {objectId} = requireSelf(context, constraintId);
    if (action !== 'SUPPLEMENT_USERINFO') fail(403);
    earn(context, action, objectId, payload?.platform);
    return {point: pointsOf(context, objectId)};
  },

  wexaManageIntegral({userId, point, desc}, context) {
    const {db} = context;
    requirePermission(context, 'MANAGE_INTEGRAL');
    const {objectId: user} = db.getOrThrow('_User', userId);
    if (!Number.isInteger(point) || !point) fail(403, '积分必须是整数');
    db.create('Integral', {type: point > 0 ? 'income' : 'deduction', action: 'manage', desc, point, user});
    return {};
  },

  wexaFetchUserStatRankList({userType, areaCode, ...paging}, context) {
    const ranking = pointRanking(context.db, {userType, areaCode});
    return {
      totalCnt: ranking.length,
      rankList: pageOf(ranking, paging).map(row => ({...row, user: userWithDetail(context, row.userId)})),
    };
  },

  wexaFetchUserStatRankPosition({userId, userType, areaCode}, {db, me}) {
    const ranking = pointRanking(db, {userType, areaCode});
    const rank = rankOf(ranking, userId ?? me?.objectId ?? '');
    return {rank, rankValue: ranking[rank - 1]?.rankValue ?? 0};
  },
} satisfies Handlers;
