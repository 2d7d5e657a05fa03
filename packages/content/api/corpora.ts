import {calling, reading} from '@/packages/common/cloud/calls';
import type {AnswerOf} from '@/packages/common/contract';
import type {CorpusWriter, CorpusWriters, StatusRow, WeekSummary} from '@/packages/common/contract/corpora';
import type {RawCorpus} from '@/packages/common/contract/groupShapes';
import {array, count, id, need, object, rowsOf, take, text, words} from '@/packages/common/kinds';
import {Corpus} from '../model/records/corpus';
import {distinctUsers, statusRow} from './parts';

const corpusOf = (corpus: RawCorpus) => ({corpus: Corpus.parseAsPureObject(corpus)});

export const createCorpus = calling('wexaCreateCorpus', corpusOf);
export const updateCorpus = calling('wexaUpdateCorpus', corpusOf);
export const deleteCorpus = calling('wexaDeleteCorpus');
export const fetchCorpusInfo = calling('wexaFetchCorpusInfo', corpusOf);

export const fetchCorpusesByParentId = calling('wexaFetchCorpusesByParentId', answer => {
  const corpusList = rowsOf(answer.corpusList)
    .map(corpus => Corpus.parseAsPureObject(corpus))
    .filter(corpus => corpus.id);
  return {corpusList, corpusIds: corpusList.map(corpus => corpus.id!), totalCnt: take(count, answer.totalCnt)};
});

const weeks = array(
  object<WeekSummary>({week: count, articleCount: count, creatorCount: count, from: words, to: words}),
);

export const fetchWeeklyCorpusStatDatas = calling('wexaFetchWeeklyCorpusStatDatas', answer => need(weeks, answer));

const writers = array(
  object<CorpusWriter>({
    userId: words,
    nickname: words,
    penName: text,
    avatar: text,
    type: words,
    articleCount: count,
  }),
);
const allWriters = object<CorpusWriters>({
  publishUsers: writers,
  nonPublishUsers: writers,
  publishCount: count,
  nonPublishCount: count,
});
const writersOf = (answer: CorpusWriters) => need(allWriters, answer);

export const fetchWeeklyCorpusUserDatas = calling('wexaFetchWeeklyCorpusUserDatas', writersOf);
export const fetchTopicCorpusUserDatas = calling('wexaFetchTopicCorpusUserDatas', writersOf);

/** Contributions with their authors; each author tells his pen name here. */
function articlesOf(answer: {statuses: StatusRow[]; totalCnt: number}) {
  const rows = rowsOf(answer.statuses);
  return {
    statusInfos: rows.map(row => ({...statusRow(row), creator: row.creator, penName: take(text, row.penName)})),
    statusIds: rows.flatMap(({status}) => id.read(status) ?? []),
    userList: distinctUsers(rows.map(({creator}) => creator)),
    totalCnt: take(count, answer.totalCnt),
  };
}

export type CorpusArticles = ReturnType<typeof articlesOf>;

export const fetchWeeklyCorpusFeedDatas = calling('wexaFetchWeeklyCorpusFeedDatas', articlesOf);
export const fetchTopicCorpusFeedDatas = calling('wexaFetchTopicCorpusFeedDatas', answer => {
  const articles = articlesOf(answer);
  return {...articles, length: articles.statusIds.length};
});
export const fetchGroupHomeworkFeeds = reading('wexaFetchGroupHomeworkFeeds', articlesOf);

export const fetchUserGroupHomeworkFeeds = reading(
  'wexaFetchUserGroupHomeworkFeeds',
  ({statuses, totalCnt}: AnswerOf<'wexaFetchUserGroupHomeworkFeeds'>) => ({
    statusInfos: rowsOf(statuses).map(statusRow),
    totalCnt: take(count, totalCnt),
  }),
);
