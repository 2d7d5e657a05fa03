import type {RawGroupMember, RawNotice} from '@/packages/common/contract/groupShapes';
import {MAX_LENGTHS} from '@/packages/common/contract/limits';
import type {Context} from '../context';
import type {Database, Row} from '../database';
import {fail} from '../errors';
import {membership, requireGroup, requireManager} from '../groups/members';
import {feedsIn} from '../groups/placements';
import {rawGroupMember, rawNotice} from '../groups/responses';
import {pageWithMinSize, sortNewestFirst} from '../paging';
import {shownAuthor} from '../writing/access';
import {rawFeed} from '../writing/responses';
import {userWithDetail} from '../writing/userDetails';
import type {Handlers} from './handlers';

const noticesOf = (db: Database, group: string): RawNotice[] =>
  sortNewestFirst(db.find('GroupNotice', {group})).map(notice => rawNotice(db, notice));

function authorIn(context: Context, group: string, {creator, createdAt, updatedAt}: Row<'Feed'>): RawGroupMember {
  const member = membership(context.db, context.db.get('_User', creator), group);
  if (member) return rawGroupMember(context, member);
  const noRole = {isOwner: false, isAdmin: false, isEditor: false};
  const noCounts = {contributeCnt: 0, contributeTopicCnt: 0, contributeArticleCnt: 0};
  return {objectId: '', user: {objectId: creator}, createdAt, updatedAt, ...noRole, ...noCounts};
}

export const groupNoticeFunctions = {
  wexaFetchGroupNotice: ({groupId}, {db}) => ({data: noticesOf(db, requireGroup(db, groupId).objectId)}),

  wexaAddGroupNotice({groupId, content}, context) {
    const {db, requireMe} = context;
    requireManager(context, groupId);
    const text = content.trim();
    if (!text || text.length > MAX_LENGTHS.groupNotice) fail(1, `公告需要1到${MAX_LENGTHS.groupNotice}个字`);
    db.create('GroupNotice', {group: groupId, title: '', content: text, creator: requireMe().objectId});
    return noticesOf(db, groupId);
  },

  wexaDeleteGroupNotice({groupId, noticeId}, context) {
    requireManager(context, groupId);
    if (context.db.getOrThrow('GroupNotice', noticeId).group !== groupId) fail(101);
    context.db.remove('GroupNotice', noticeId);
    return {};
  },

  wexaFetchGroupNoticeFeeds({groupId, ...paging}, context) {
    const notices = feedsIn(context.db, requireGroup(context.db, groupId)).filter(
      ({category}) => category === 'noticeFeed',
    );
    return {
      data: pageWithMinSize(notices, paging).map(feed => ({
        feed: rawFeed(context, feed),
        member: authorIn(context, groupId, feed),
        creator: userWithDetail(context, shownAuthor(context, feed)),
      })),
      totalCnt: notices.length,
    };
  },
} satisfies Handlers;
