import {cacheableCall, cloudCall} from '@/packages/common/cloud/calls';
import type {AnswerOf} from '@/packages/common/contract';
import type {CorpusWriter, CorpusWriters, HomeworkArticleRow, WeekSummary} from '@/packages/common/contract/corpora';
import type {RawCorpus} from '@/packages/common/contract/groupShapes';
import {array, count, id, object, parse, parseRequired, rowsOf, text, textOrEmpty} from '@/packages/common/schemas';
import {Corpus} from '../model/records/corpus';
import {distinctUsers, parseStatusRow} from './parts';

const corpusOf = (corpus: RawCorpus) => ({corpus: Corpus.parseAsPureObject(corpus)});

export const createCorpus = cloudCall('wexaCreateCorpus', corpusOf);
export const updateCorpus = cloudCall('wexaUpdateCorpus', corpusOf);
export const deleteCorpus = cloudCall('wexaDeleteCorpus');
export const fetchCorpusInfo = cloudCall('wexaFetchCorpusInfo', corpusOf);

export const fetchCorpusesByParentId = cloudCall('wexaFetchCorpusesByParentId', answer => {
  const corpusList = rowsOf(answer.corpusList)
    .map(corpus => Corpus.parseAsPureObject(corpus))
    .filter(corpus => corpus.id);
  return {corpusList, corpusIds: corpusList.map(corpus => corpus.id!), totalCnt: parse(count, answer.totalCnt)};
});

const weeks = array(
  object<WeekSummary>({week: count, articleCount: count, creatorCount: count, from: textOrEmpty, to: textOrEmpty}),
);

export const fetchWeeklyCorpusStatDatas = cloudCall('wexaFetchWeeklyCorpusStatDatas', answer =>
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

export const fetchWeeklyCorpusUserDatas = cloudCall('wexaFetchWeeklyCorpusUserDatas', writersOf);
export const fetchTopicCorpusUserDatas = cloudCall('wexaFetchTopicCorpusUserDatas', writersOf);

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

export const fetchWeeklyCorpusFeedDatas = cloudCall('wexaFetchWeeklyCorpusFeedDatas', articlesOf);
export const fetchTopicCorpusFeedDatas = cloudCall('wexaFetchTopicCorpusFeedDatas', answer => {
  const articles = articlesOf(answer);
  return {...articles, length: articles.statusIds.length};
});
export const fetchGroupHomeworkFeeds = cacheableCall('wexaFetchGroupHomeworkFeeds', articlesOf);

export const fetchUserGroupHomeworkFeeds = cacheableCall(
  'wexaFetchUserGroupHomeworkFeeds',
  ({statuses, totalCnt}: AnswerOf<'wexaFetchUserGroupHomeworkFeeds'>) => ({
    statusInfos: rowsOf(statuses).map(parseStatusRow),
    totalCnt: parse(count, totalCnt),
  }),
);
