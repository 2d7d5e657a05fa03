import {type Context, requireSelf} from '../context';
import type {Row} from '../database';
import {fail} from '../errors';
import {groupSummary} from '../groups/schools';
import {distinct} from '../paging';
import {changeUser} from '../people/accounts';
import {changeDetail, EDITABLE_DETAIL_FIELDS} from '../people/details';
import {pointRanking, rankOf} from '../people/pointRanking';
import {pointsThisMonth} from '../people/points';
import {rawUser} from '../people/responses';
import {pick} from '../pick';
import {monthOf} from '../times';
import {canSee} from '../writing/access';
import {countsOf, publicOriginalsBy, rawUserDetail} from '../writing/userDetails';
import type {Handlers} from './handlers';

const MAX_RANK = 999;

function profileCounts({userId}: {userId: string}, context: Context) {
  const {articleCnt, wordCnt, likeDegree, followeeCnt, followerCnt} = countsOf(context, userId);
  return {
    articleCount: articleCnt,
    wordCount: wordCnt,
    likeDegree,
    followeeCount: followeeCnt,
    followerCount: followerCnt,
  };
}

const isFromThisMonth = ({pubTime}: {pubTime: string}) => monthOf(pubTime) === monthOf(Date.now());

/** The user's school, then the groups that the user joined or follows, without activities. */
function groupsOfUser({db}: Context, userId: string, campus?: string): Row<'Group'>[] {
  const joined = [...db.find('GroupMember', {user: userId}), ...db.find('GroupFollow', {user: userId})];
  const ids = distinct([campus, ...joined.map(({group}) => group)]);
  return db.getAll('Group', ids).filter(({subType}) => subType !== 'activity' && subType !== 'event');
}

export const profileFunctions = {
  wexaUpdateUserBasicInfo({id, gender, ...params}, context) {
    const me = requireSelf(context, id);
    const fields = pick(params, ['avatar', 'nickname', 'type']);
    changeUser(context.db, me, gender === undefined ? fields : {...fields, gender: gender ? 1 : 0});
    return {user: rawUser(context, id)};
  },

  wexaUpdateUserDetailInfo({id, userId, ...params}, context) {
    const {detail} = requireSelf(context, userId);
    if (id && id !== detail) fail(403);
    changeDetail(context.db, detail, pick(params, EDITABLE_DETAIL_FIELDS));
    return {detail: rawUserDetail(context, detail)};
  },

  wexaFetchUserProfileCounts: profileCounts,
  wexaFetchUserPopoverAvatarInfo: profileCounts,

  wexaFetchUserAchvDatas({userId}, context) {
    const {db} = context;
    const {school, campus} = db.getOrThrow('UserDetail', db.getOrThrow('_User', userId).detail);
    const rank = rankOf(pointRanking(db), userId);
    const reviews = db.find('Review', {creator: userId}).filter(({article, parent}) => {
      const feed = db.get('Feed', parent);
      return article && feed && canSee(context, feed);
    });
    return {
      feedCount: publicOriginalsBy(db, userId).filter(isFromThisMonth).length,
      reviewCount: reviews.filter(isFromThisMonth).length,
      wordCount: countsOf(context, userId).wordCnt,
      integralValue: pointsThisMonth(db, userId),
      integralRank: rank > 0 && rank <= MAX_RANK ? rank : -1,
      hasSchool: Boolean(school),
      groups: groupsOfUser(context, userId, campus).map(group => groupSummary(context, group)),
    };
  },

  wexaFetchUserMedal: ({userId}, {db}) => ({
    data: db
      .find('Medal', {userId})
      .map(medal => pick(medal, ['name', 'imgUrl', 'desc', 'require', 'applyCondition', 'canApply'])),
  }),

  wexaFindUserVovodPayInfo: ({userId}, {db}) =>
    db
      .find('Membership', {userId})
      .filter(({expires}) => expires > new Date().toISOString())
      .map(membership => pick(membership, ['name', 'expires'])),

  wexaFetchUserCompetitiveColumn: ({userId}, {db}) => ({
    data: db.find('PaidColumn', {userId}).map(({objectId, ...column}) => ({
      columnId: objectId,
      ...pick(column, ['cover', 'title', 'isFree', 'price', 'priceUnit', 'articleCnt', 'followerCnt']),
    })),
  }),
} satisfies Handlers;
