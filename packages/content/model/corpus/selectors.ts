import {plain} from '@/packages/common/plain';
import type {RootState} from '@/packages/common/state';
import {timeOf} from '@/packages/user/times';
import {Corpus, type CorpusFields, CorpusList} from '../records/corpus';
import {remembered} from '../utils/remembered';

export const CORPUS_REDUCER_KEY = 'corpus';

const NO_CORPUS = new Corpus();
const NO_LIST = new CorpusList();

export const corpusInfoById = (state: RootState, id: string | undefined): CorpusFields =>
  plain((id && state[CORPUS_REDUCER_KEY]?.corpusById.get(id)) || NO_CORPUS);

const listOf = (state: RootState, parentId: string): CorpusList =>
  state[CORPUS_REDUCER_KEY]?.corpusListByParent.get(parentId) ?? NO_LIST;

const idLists = remembered<{totalCnt: number; corpusIds: string[]}>();

export function getCorpusIdsByParentId(state: RootState, parentId: string) {
  const list = listOf(state, parentId);
  return idLists(list, [], () => ({totalCnt: list.totalCnt, corpusIds: plain(list.dataList)}));
}

const corpusLists = remembered<{totalCnt: number; corpusList: CorpusFields[]}>();
const sortedLists = remembered<CorpusFields[]>();

/** The corpora of a parent, newest first. */
export function getCorpusListByParentId(state: RootState, parentId: string) {
  const list = listOf(state, parentId);
  const from = [state[CORPUS_REDUCER_KEY]?.corpusById];
  return corpusLists(list, from, () => ({
    totalCnt: list.totalCnt,
    corpusList: sortedLists(list.dataList, from, () =>
      list.dataList
        .toArray()
        .map(id => corpusInfoById(state, id))
        .sort((one, other) => (timeOf(other.createdAt) || 0) - (timeOf(one.createdAt) || 0)),
    ),
  }));
}
