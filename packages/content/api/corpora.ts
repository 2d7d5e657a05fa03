import {createCacheableCall, createCloudCall} from '@/packages/common/cloud/calls';
import type {AnswerOf} from '@/packages/common/contract';
import type {CorpusWriter, CorpusWriters, HomeworkArticleRow, WeekSummary} from '@/packages/common/contract/corpora';
import type {RawCorpus} from '@/packages/common/contract/groupShapes';
import {array, count, id, object, parse, parseRequired, rowsOf, text, textOrEmpty} from '@/packages/common/schemas';
import {Corpus} from '../model/records/corpus';
import {distinctUsers, parseStatusRow} from './parts';

const corpusOf = (corpus: RawCorpus) => ({corpus: Corpus.parseAsPureObject(corpus)});

export const createCorpus = createCloudCall('wexaCreateCorpus', corpusOf);
export const updateCorpus = createCloudCall('wexaUpdateCorpus', corpusOf);
export const deleteCorpus = createCloudCall('wexaDeleteCorpus');
export const fetchCorpusInfo = createCloudCall('wexaFetchCorpusInfo', corpusOf);

export const fetchCorpusesByParentId = createCloudCall('wexaFetchCorpusesByParentId', answer => {
  const corpusList = rowsOf(answer.corpusList)
    .map(corpus => Corpus.parseAsPureObject(corpus))
    .filter(corpus => corpus.id);
  return {corpusList, corpusIds: corpusList.map(corpus => corpus.id!), totalCnt: parse(count, answer.totalCnt)};
});

const weeks = array(
  object<WeekSummary>({week: count, articleCount: count, creatorCount: count, from: textOrEmpty, to: textOrEmpty}),
);

export const fetchWeeklyCorpusStatDatas = createCloudCall('wexaFetchWeeklyCorpusStatDatas', answer =>
  parseRequired(weeks, answer),
);

const writers = array(
  object<CorpusWriter>({
    userId: textOrEmpty,
    nickname: textOrEmpty,
    penName: text,
    avatar: text,
    type: textOrEmpty,
    articleCount: count,
  }),
);
const allWriters = object<CorpusWriters>({
  publishUsers: writers,
  nonPublishUsers: writers,
  publishCount: count,
  nonPublishCount: count,
});
const writersOf = (answer: CorpusWriters) => parseRequired(allWriters, answer);

export const fetchWeeklyCorpusUserDatas = createCloudCall('wexaFetchWeeklyCorpusUserDatas', writersOf);
export const fetchTopicCorpusUserDatas = createCloudCall('wexaFetchTopicCorpusUserDatas', writersOf);

/** Articles with their authors. `penName` is the author's name in the class. */
function articlesOf(answer: {statuses: HomeworkArticleRow[]; totalCnt: number}) {
  const rows = rowsOf(answer.statuses);
  return {
    statusInfos: rows.map(row => ({...parseStatusRow(row), creator: row.creator, penName: parse(text, row.penName)})),
    statusIds: rows.flatMap(({status}) => id.read(status) ?? []),
    userList: distinctUsers(rows.map(({creator}) => creator)),
    totalCnt: parse(count, answer.totalCnt),
  };
}

export type CorpusArticles = ReturnType<typeof articlesOf>;

export const fetchWeeklyCorpusFeedDatas = createCloudCall('wexaFetchWeeklyCorpusFeedDatas', articlesOf);
export const fetchTopicCorpusFeedDatas = createCloudCall('wexaFetchTopicCorpusFeedDatas', answer => {
  const articles = articlesOf(answer);
  return {...articles, length: articles.statusIds.length};
});
export const fetchGroupHomeworkFeeds = createCacheableCall('wexaFetchGroupHomeworkFeeds', articlesOf);

export const fetchUserGroupHomeworkFeeds = createCacheableCall(
  'wexaFetchUserGroupHomeworkFeeds',
  ({statuses, totalCnt}: AnswerOf<'wexaFetchUserGroupHomeworkFeeds'>) => ({
    statusInfos: rowsOf(statuses).map(parseStatusRow),
    totalCnt: parse(count, totalCnt),
  }),
);
