import type {FollowRow} from '@/packages/common/contract/follows';
import {type Context, requireSelf} from '../context';
import type {Row} from '../database';
import {fail} from '../errors';
import {userLink} from '../links';
import {notify} from '../notices/notices';
import {pageOf, sortNewestFirst} from '../paging';
import {FIRST_LABELS, firstLabel, followStatus} from '../people/follows';
import {earn} from '../people/points';
import {rawUser} from '../people/responses';
import {unreadEntryCount} from '../writing/followTimeline';
import {rawUserDetail} from '../writing/userDetails';
import type {Handlers} from './handlers';

type Paging = {page?: number; limit?: number};

/** A page of followers or followees, the latest follow first. */
function rows(context: Context, follows: Row<'Follow'>[], side: 'follower' | 'followee', paging: Paging): FollowRow[] {
  return pageOf(sortNewestFirst(follows), paging).map(follow => {
    const userInfo = rawUser(context, follow[side]);
    return {userInfo, detailInfo: rawUserDetail(context, userInfo.detail.objectId)};
  });
}

export const followFunctions = {
  wexaFollow({userId}, context) {
    const {db} = context;
    const me = context.requireMe();
    const follower = me.objectId;
    const user = rawUser(context, userId);
    if (userId === follower) fail(403, '不能关注自己');
    const isNew = !db.first('Follow', {follower, followee: userId});
    if (isNew) {
      db.create('Follow', {follower, followee: userId});
      notify(context, userId, 'FOLLOW', [userLink(me), '关注了你'], {});
    }
    return {
      followee: {user, firstLabel: firstLabel(user.nickname)},
      point: isNew ? earn(context, 'follow', userId) : undefined,
    };
  },

  wexaUnfollow({userId}, {db, requireMe}) {
    const follow = db.first('Follow', {follower: requireMe().objectId, followee: userId});
    if (follow) db.remove('Follow', follow.objectId);
    return {};
  },

  wexaFetchFollowers({userId, ...paging}, context) {
    const follows = context.db.find('Follow', {followee: userId});
    return {followerList: rows(context, follows, 'follower', paging), totalCnt: follows.length};
  },

  wexaFetchFollowees({userId, ...paging}, context) {
    const follows = context.db.find('Follow', {follower: userId});
    return {followeeList: rows(context, follows, 'followee', paging), totalCnt: follows.length};
  },

  wexaFetchUserFollowStatus({targetUserIds, type}, {db, me}) {
    const user = me?.objectId;
    const groupStatus = (group: string) =>
      user && db.first('GroupFollow', {user, group}) ? 'followed' : 'noFollowRelation';
    return {
      data: targetUserIds.map(id => ({
        userId: id,
        status: type === 'group' ? groupStatus(id) : followStatus(db, user, id),
      })),
    };
  },

  wexaFetchUserFolloweeList({userId}, context) {
    const people = context.db.find('Follow', {follower: userId}).map(({followee}) => rawUser(context, followee));
    const under = (label: string) => people.filter(({nickname}) => firstLabel(nickname) === label);
    return {data: Object.fromEntries(FIRST_LABELS.map(label => [label, under(label)]))};
  },

  wexaFetchUserFolloweeIds: ({userId}, {db}) => db.find('Follow', {follower: userId}).map(({followee}) => followee),

  wexaFetchUserUnreadFollowCount: ({userId}, context) => unreadEntryCount(context, requireSelf(context, userId)),
} satisfies Handlers;
