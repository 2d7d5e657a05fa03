import '../actionTypes/lists';
import type {Map} from 'immutable';
import {createReducer} from '@/packages/common/actions';
import {Corpus, CorpusList, CorpusRecordProps, CorpusState} from '../records/corpus';
import {itemsOf, mergeListAndArray, replaceList, transformObject, withoutValues} from '../utils/listHelpers';

declare module '@/packages/common/state' {
  interface RootState {
    corpus: CorpusState;
  }
}

const merge = (corpora: Map<string, Corpus>, given: unknown): Map<string, Corpus> => {
  const fields = transformObject(given, CorpusRecordProps);
  return fields.id ? corpora.set(fields.id, corpora.get(fields.id, new Corpus()).merge(fields)) : corpora;
};

export const corpusReducer = createReducer<CorpusState>(() => new CorpusState(), {
  ADD_CORPUS_INFOS: (state, {corpusList}) =>
    state.update('corpusById', stored =>
      stored.withMutations(corpora => {
        for (const corpus of itemsOf(corpusList)) merge(corpora, corpus);
      }),
    ),

  UPDATE_CORPUS_INFO: (state, {corpusInfo}) => state.update('corpusById', corpora => merge(corpora, corpusInfo)),

  ADD_CORPUS_IDS_BY_PARENT: (state, {parent, totalCnt, corpusIds, pagingMode = 'pullLoad'}) => {
    if (!parent) return state;
    return state.update('corpusListByParent', lists => {
      const stored = lists.get(parent, new CorpusList());
      const next = pagingMode === 'pullLoad' ? mergeListAndArray : replaceList;
      return lists.set(
        parent,
        stored.merge({totalCnt: totalCnt ?? stored.totalCnt, dataList: next(stored.dataList, corpusIds)}),
      );
    });
  },

  RM_CORPUS_IDS_BY_PARENT: (state, {parent, corpusIds}) => {
    const stored = state.corpusListByParent.get(parent);
    if (!stored || !corpusIds?.length) return state;
    const dataList = withoutValues(stored.dataList, corpusIds);
    return state.setIn(['corpusListByParent', parent], stored.set('dataList', dataList));
  },
});
