import type {
  ContentListFunctions,
  FollowedArticleRow,
  FollowedColumnRow,
} from '@/packages/common/contract/contentLists';
import {type Context, requireSelf} from '../context';
import type {Row} from '../database';
import {requireEditor, requireGroup} from '../groups/members';
import {placementsInGroup} from '../groups/placements';
import {pageOf, sortHighestFirst} from '../paging';
import {isPublicOriginal, isPublicWithText, shownAuthor} from '../writing/access';
import {entriesBy, shownEntries} from '../writing/followTimeline';
import {articlesIn, isAuthorInCategory, rankPage} from '../writing/rankLists';
import {feedListRow, feedRecordData} from '../writing/responses';
import {pinFeed, pinnedFeedRows} from '../writing/stickFeeds';
import {groupRecordData} from '../writing/timelineResponses';
import type {Handlers} from './handlers';

type FlowParams = ContentListFunctions['wexaFetchContentFlowDatas']['params'];
type Placed = {feed: Row<'Feed'>; status?: Row<'Status'>};

/** The articles of the list that `type` selects, latest first: by publication, last reply or contribution. */
function flowOf(context: Context, {type, category, groupId, tagName = '', abstUser}: FlowParams): Placed[] {
  const {db} = context;
  const repliedAt = ({feed}: Placed) => feedRecordData(context, feed).replyTime ?? '';
  if (type === 'ORIGINAL' || type === 'LAST_UPDATED_FEED' || type === 'TAG_FEED') {
    const isWanted = type === 'TAG_FEED' ? ({tags}: Row<'Feed'>) => tags.includes(tagName) : () => true;
    const feeds = db.find(
      'Feed',
      feed => isPublicOriginal(feed) && isWanted(feed) && isAuthorInCategory(context, feed, category),
    );
    const latest = sortHighestFirst(
      feeds.map(feed => ({feed})),
      ({feed}) => feed.pubTime,
    );
    return type === 'LAST_UPDATED_FEED' ? sortHighestFirst(latest, repliedAt) : latest;
  }
  const column = type === 'COLUMN_FEED' ? db.first('Group', {abstUser}) : undefined;
  const placed = articlesIn(db, column ?? requireGroup(db, groupId ?? ''));
  if (type !== 'GROUP_LAST_UPDATED_FEED') return placed;
  return sortHighestFirst(placed, row => [row.status.createdAt, repliedAt(row)].sort()[1]);
}

const COUNT = 10;

type FollowParams = ContentListFunctions['wexaFetchUserTimelineWithGroup']['params'];

/** A page of articles by users whom the caller follows, and the `messageId` of the next page (0 at the end). */
function followedArticles(context: Context, {userId, maxId, count = COUNT}: FollowParams) {
  const {db} = context;
  const follower = requireSelf(context, userId).objectId;
  const entries = db.find('Follow', {follower}).flatMap(({followee}) => entriesBy(db, followee));
  const isOlder = ({messageId = 0}: Row<'Status'>) => maxId === undefined || messageId <= maxId;
  const published = shownEntries(db, entries).filter(entry => entry.type === 'postFeed' && isOlder(entry));
  const feeds = pageOf(published, {count}).map(
    ({content, createdAt}): FollowedArticleRow => ({
      type: 'USER_ARTICLE',
      feedId: content,
      feed: feedRecordData(context, db.getOrThrow('Feed', content)),
      sortTime: createdAt,
    }),
  );
  return {feeds, nextMaxId: published[feeds.length]?.messageId ?? 0};
}

/** The columns that a user follows, with the time of their latest article. Leaves out columns without articles. */
const followedColumns = ({db}: Context, user: string): FollowedColumnRow[] =>
  db
    .getAll(
      'Group',
      db.find('GroupFollow', {user}).map(({group}) => group),
    )
    .filter(({subType}) => subType === 'interest')
    .flatMap(group => {
      const [latest] = placementsInGroup(db, group);
      const row = {groupId: group.objectId, group: groupRecordData(group)};
      return latest ? [{type: 'SPECIAL_COLUMN_ARTICLE', ...row, sortTime: latest.createdAt}] : [];
    });

export const contentListFunctions = {
  wexaFetchRankDatas: (params, context) => rankPage(context, params),

  wexaFetchRecommendDatas({groupId, ...paging}, context) {
    const {db} = context;
    const {abstUser} = requireGroup(db, groupId);
    const statuses = db.find('Status', {owner: abstUser, inboxType: 'groupRecommendation'}).flatMap(status => {
      const feed = db.get('Feed', status.content);
      return feed && isPublicWithText(feed) ? [{feed, status}] : [];
    });
    const latest = sortHighestFirst(statuses, ({status}) => status.createdAt);
    return {
      datas: pageOf(latest, paging).map(({feed, status}) => {
        const isAuthor = status.contributor === feed.creator;
        const {objectId, nickname} = db.getOrThrow('_User', isAuthor ? shownAuthor(context, feed) : status.contributor);
        return {...feedListRow(context, feed, status), contributorId: objectId, contributorNickname: nickname};
      }),
      totalCnt: latest.length,
    };
  },

  wexaFetchContentFlowDatas(params, context) {
    const flow = flowOf(context, params);
    return {
      datas: pageOf(flow, params).map(({feed, status}) => feedListRow(context, feed, status)),
      totalCnt: flow.length,
    };
  },

  wexaFetchGroupStickFeeds: ({groupId}, context) => ({
    data: pinnedFeedRows(context, requireGroup(context.db, groupId)),
  }),

  wexaStickFeed({feedId, groupId}, context) {
    pinFeed(context, requireEditor(context, groupId), feedId);
    return {};
  },

  wexaUnStickFeed({feedId, groupId}, context) {
    const {objectId: group} = requireEditor(context, groupId);
    context.db.removeAll('StickFeed', {feed: feedId, group});
    return {};
  },

  /**
   * Mixes followed articles and columns, latest first. A column is on the page that includes the time of its latest
   * article; the last page contains all remaining columns.
   */
  wexaFetchUserTimelineWithGroup(params, context) {
    const {feeds, nextMaxId} = followedArticles(context, params);
    const {userId, maxId, minTime} = params;
    const end = nextMaxId ? feeds.at(-1)!.sortTime : '';
    const isHere = ({sortTime}: FollowedColumnRow) =>
      maxId !== 0 && sortTime >= end && (!minTime || sortTime < minTime);
    const columns = followedColumns(context, userId).filter(isHere);
    const datas = sortHighestFirst([...feeds, ...columns], ({sortTime}) => sortTime);
    return {datas, nextMaxId, statusCount: datas.length};
  },

  wexaFetchUserTimeLineStatus(params, context) {
    const {feeds, nextMaxId} = followedArticles(context, params);
    return {feeds, nextMaxId, statusCount: feeds.length};
  },
} satisfies Handlers;
