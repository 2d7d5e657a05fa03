import type {CorpusWriter, CorpusWriters, HomeworkArticleRow, HomeworkWeek} from '@/packages/common/contract/corpora';
import type {RawCorpus} from '@/packages/common/contract/groupShapes';
import {ERROR_CODES} from '@/packages/common/contract/refusals';
import type {Context} from '../context';
import type {Database, Row} from '../database';
import {fail} from '../errors';
import {entriesByMembers, homeworkEntries} from '../groups/homework';
import {isInside, penNameIn, requireGroup, requireManager} from '../groups/members';
import {removeFromInbox} from '../groups/placements';
import {distinct, pageOf, pageWithMinSize, sortHighestFirst, sortNewestFirst} from '../paging';
import {rawUser} from '../people/responses';
import {pick} from '../pick';
import {dayOf} from '../times';
import {canSee, isAuthor, shownAuthor} from '../writing/access';
import {feedCounts, scoreInGroup} from '../writing/counts';
import {rawFeed, rawMetadata, rawStatus} from '../writing/responses';
import {userWithDetail} from '../writing/userDetails';
import type {Handlers} from './handlers';

type Corpus = Row<'Corpus'>;
type Status = Row<'Status'>;

const requireCorpus = (db: Database, corpusId: string): Corpus => {
  const corpus = db.get('Corpus', corpusId);
  return corpus?.active ? corpus : fail(ERROR_CODES.corpusGone, '该文集不存在或已被删除');
};

function refuseTakenName(db: Database, group: string, name: string, own?: string) {
  if (db.find('Corpus', {group, name, active: 1}).some(({objectId}) => objectId !== own)) {
    fail(ERROR_CODES.corpusNameTaken, '请勿添加重名文集');
  }
}

const visible = (context: Context, statuses: Status[]) =>
  statuses.flatMap(status => {
    const feed = context.db.get('Feed', status.content);
    const metadata = context.db.get('StatusMetadata', status.metadata);
    return feed && metadata && canSee(context, feed) ? [{status, feed, metadata}] : [];
  });

/** The author of each article, without anonymous ones. Authors of several articles are repeated. */
const authorsOf = (feeds: Row<'Feed'>[]): string[] =>
  feeds.filter(({anonymousFlag}) => !anonymousFlag).map(({creator}) => creator);

/** The authors of these entries. Users inside the group also see who handed in a private article. */
const writersOf = (context: Context, group: string, statuses: Status[]) =>
  authorsOf(
    isInside(context, group)
      ? statuses.flatMap(({content}) => context.db.get('Feed', content) ?? []).filter(({active}) => active !== 0)
      : visible(context, statuses).map(({feed}) => feed),
  );

/** `articleCnt` includes only articles that the caller may see. */
function rawCorpus(context: Context, corpus: Corpus): RawCorpus {
  const filed = homeworkEntries(context.db, corpus.group, corpus.inbox);
  return {
    ...pick(corpus, ['objectId', 'name', 'desc', 'inbox', 'coverImage', 'active', 'createdAt', 'updatedAt']),
    type: 'topic',
    parent: corpus.group,
    articleCnt: visible(context, filed).length,
    contributors: distinct(writersOf(context, corpus.group, filed)).map(userId => ({userId})),
  };
}

interface ListParams {
  page?: number;
  limit?: number;
  count?: number;
  markup?: number;
  sortBy?: 'pubTime' | 'score' | 'readCount' | 'totalSocialCount' | 'wordCount' | 'likeDegree';
  sortOrder?: 'desc' | 'asc';
}

function homeworkPage(
  context: Context,
  statuses: Status[],
  {markup, sortBy = 'pubTime', sortOrder, ...paging}: ListParams,
) {
  const rows = visible(context, statuses).filter(({metadata}) => !markup || metadata.markup === markup);
  const highest = sortHighestFirst(rows, ({status, feed, metadata}) => {
    if (sortBy === 'score') return scoreInGroup(context.db, metadata);
    return sortBy === 'pubTime' ? status.createdAt : feedCounts(context.db, feed)[sortBy];
  });
  const ordered = sortOrder === 'asc' ? highest.reverse() : highest;
  return {
    statuses: pageWithMinSize(ordered, paging).map(({status, feed, metadata}): HomeworkArticleRow => {
      const author = shownAuthor(context, feed);
      return {
        status: rawStatus(context, status),
        feed: rawFeed(context, feed),
        creator: userWithDetail(context, author),
        metadata: rawMetadata(context, metadata),
        penName: penNameIn(context, status.group!, author),
      };
    }),
    totalCnt: rows.length,
  };
}

const DAY = 24 * 3600_000;
/** The numbers that `weekOf` returns: a month can touch six weeks. */
const WEEKS = [1, 2, 3, 4, 5, 6];

/** The week within the month. Weeks begin on Monday, and are cut at the end of the month. */
function weekOf(day: string): {year: number; month: number; week: number} {
  const [year, month, date] = day.split('-').map(Number);
  const first = (new Date(Date.UTC(year, month - 1, 1)).getUTCDay() + 6) % 7;
  return {year, month, week: Math.ceil((date + first) / 7)};
}

function daysOf({year, month, week}: Omit<HomeworkWeek, 'groupId'>): {from: string; to: string} {
  const days = Array.from({length: 31}, (_, index) => new Date(Date.UTC(year, month - 1, 1) + index * DAY))
    .filter(day => day.getUTCMonth() === month - 1)
    .map(day => day.toISOString().slice(0, 10))
    .filter(day => weekOf(day).week === week);
  return {from: days[0], to: days.at(-1)!};
}

const inWeek =
  ({year, month, week}: {year: number; month: number; week?: number}) =>
  ({createdAt}: Status) => {
    const own = weekOf(dayOf(createdAt));
    return own.year === year && own.month === month && (week === undefined || own.week === week);
  };

const weekIn = (db: Database, {groupId, ...week}: HomeworkWeek): Status[] =>
  entriesByMembers(db, requireGroup(db, groupId)).filter(inWeek(week));

/**
 * Returns the authors of these entries, also those who have left the group, and the students in the group who wrote
 * none. `articleCount` includes only articles that the caller may see.
 */
function writersAndOthers(context: Context, groupId: string, statuses: Status[]): CorpusWriters {
  const {db} = context;
  const authors = new Set(writersOf(context, groupId, statuses));
  const shown = authorsOf(visible(context, statuses).map(({feed}) => feed));
  const members = db.find('GroupMember', {group: groupId}).map(({user}) => user);
  const users = distinct([...members, ...authors]).map((user): CorpusWriter => {
    const {objectId: userId, nickname, avatar, type} = rawUser(context, user);
    const articleCount = shown.filter(author => author === user).length;
    return {userId, nickname, penName: penNameIn(context, groupId, user), avatar, type, articleCount};
  });
  const publishUsers = sortHighestFirst(
    users.filter(({userId}) => authors.has(userId)),
    ({articleCount}) => articleCount,
  );
  const nonPublishUsers = users.filter(({userId, type}) => !authors.has(userId) && type === 'normal');
  return {
    publishUsers,
    nonPublishUsers,
    publishCount: publishUsers.length,
    nonPublishCount: nonPublishUsers.length,
  };
}

export const corpusFunctions = {
  wexaCreateCorpus({parentDetail, corpusInfo}, context) {
    const {db} = context;
    const group = requireManager(context, parentDetail);
    const {name, desc = '', coverImage} = corpusInfo;
    refuseTakenName(db, group.objectId, name);
    const corpus = db.create('Corpus', {group: group.objectId, name, desc, coverImage, inbox: '', active: 1});
    return rawCorpus(context, db.update('Corpus', corpus.objectId, {inbox: `corpus-${corpus.objectId}`}));
  },

  wexaUpdateCorpus({corpusId, name, desc, coverImage}, context) {
    const {db} = context;
    const {group} = requireCorpus(db, corpusId);
    requireManager(context, group);
    if (name) refuseTakenName(db, group, name, corpusId);
    const changes = {...(name && {name}), ...(desc && {desc}), ...(coverImage && {coverImage})};
    return rawCorpus(context, db.update('Corpus', corpusId, changes));
  },

  wexaDeleteCorpus({corpusId}, context) {
    const {group} = requireCorpus(context.db, corpusId);
    requireManager(context, group);
    context.db.update('Corpus', corpusId, {active: 0});
    return {};
  },

  wexaFetchCorpusInfo: ({corpusId}, context) => rawCorpus(context, requireCorpus(context.db, corpusId)),

  wexaFetchCorpusesByParentId({parentId, ...paging}, context) {
    const corpora = sortNewestFirst(context.db.find('Corpus', {group: parentId, active: 1}));
    return {
      corpusList: pageWithMinSize(corpora, paging).map(corpus => rawCorpus(context, corpus)),
      totalCnt: corpora.length,
    };
  },

  wexaFetchClassIsHaveCorpus: ({groupId}, {db}) => ({
    isHaveCorpus: db.count('Corpus', {group: groupId, active: 1}) > 0,
  }),

  wexaFetchWeeklyCorpusStatDatas({groupId, year, month}, context) {
    const published = entriesByMembers(context.db, requireGroup(context.db, groupId));
    return WEEKS.flatMap(week => {
      const own = published.filter(inWeek({year, month, week}));
      const articleCount = visible(context, own).length;
      const creatorCount = distinct(writersOf(context, groupId, own)).length;
      return articleCount || creatorCount ? [{week, articleCount, creatorCount, ...daysOf({year, month, week})}] : [];
    });
  },

  wexaFetchWeeklyCorpusFeedDatas: (params, context) => homeworkPage(context, weekIn(context.db, params), params),

  wexaFetchTopicCorpusFeedDatas({corpusId, ...params}, context) {
    const {group, inbox} = requireCorpus(context.db, corpusId);
    return homeworkPage(context, homeworkEntries(context.db, group, inbox), params);
  },

  wexaFetchGroupHomeworkFeeds: ({groupId, ...params}, context) =>
    homeworkPage(context, homeworkEntries(context.db, requireGroup(context.db, groupId).objectId), params),

  wexaFetchWeeklyCorpusUserDatas: (params, context) =>
    writersAndOthers(context, params.groupId, weekIn(context.db, params)),

  wexaFetchTopicCorpusUserDatas({corpusId}, context) {
    const {group, inbox} = requireCorpus(context.db, corpusId);
    return writersAndOthers(context, group, homeworkEntries(context.db, group, inbox));
  },

  wexaFetchUserGroupHomeworkFeeds({userId, groupId, ...paging}, context) {
    const own = homeworkEntries(context.db, groupId).filter(({source}) => source === userId);
    const rows = visible(context, own).filter(({feed}) => shownAuthor(context, feed) === userId);
    return {
      statuses: pageOf(rows, paging, 10).map(({status, feed, metadata}) => ({
        status: rawStatus(context, status),
        feed: rawFeed(context, feed),
        metadata: rawMetadata(context, metadata),
      })),
      totalCnt: rows.length,
    };
  },

  /** Removes the article from the homework set only; the class keeps it. */
  wexaDeleteCorpusContribution({corpusId, feedId}, context) {
    const {db} = context;
    const {group, inbox} = requireCorpus(db, corpusId);
    const feed = db.getOrThrow('Feed', feedId);
    if (!isAuthor(context, feed)) requireManager(context, group);
    removeFromInbox(db, feedId, group, inbox);
    const ctrbTags = feed.ctrbTags.filter(tag => !tag.startsWith(`corpus:homework_${corpusId}:`));
    db.update('Feed', feedId, {ctrbTags});
    return {corpus: rawCorpus(context, requireCorpus(db, corpusId))};
  },
} satisfies Handlers;
