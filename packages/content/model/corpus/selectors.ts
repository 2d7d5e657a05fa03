import {timeOf} from '@/packages/common/dateFormat';
import {memoized} from '@/packages/common/memoized';
import {plain} from '@/packages/common/plain';
import type {RootState} from '@/packages/common/state';
import {Corpus, type CorpusFields, CorpusList} from '../records/corpus';

export const CORPUS_REDUCER_KEY = 'corpus';

const NO_CORPUS = new Corpus();
const NO_LIST = new CorpusList();

export const corpusInfoById = (state: RootState, id: string | undefined): CorpusFields =>
  plain((id && state[CORPUS_REDUCER_KEY]?.corpusById.get(id)) || NO_CORPUS);

const listOf = (state: RootState, parentId: string): CorpusList =>
  state[CORPUS_REDUCER_KEY]?.corpusListByParent.get(parentId) ?? NO_LIST;

export const getCorpusIdsByParentId = memoized((state, parentId: string) => {
  const {totalCnt, dataList} = listOf(state, parentId);
  return {totalCnt, corpusIds: plain<string[]>(dataList)};
});

/** The corpora of a class, newest first. */
export const getCorpusListByParentId = memoized((state, parentId: string) => {
  const {totalCnt, dataList} = listOf(state, parentId);
  const corpusList = dataList
    .toArray()
    .map(id => corpusInfoById(state, id))
    .sort((one, other) => (timeOf(other.createdAt) || 0) - (timeOf(one.createdAt) || 0));
  return {totalCnt, corpusList};
});
