import {testState} from '../lists/testState';
import {Corpus} from '../records/corpus';
import {corpusInfoById, getCorpusIdsByParentId, getCorpusListByParentId} from './selectors';

test('a new corpus is listed first, and can be changed and removed', () => {
  const {dispatch, state} = testState();
  const corpus = (objectId: string, createdAt: string) =>
    Corpus.parseAsPureObject({objectId, createdAt, contributors: [{userId: 'u1'}, {userId: 'u2'}], ...{creator: 'u1'}});
  dispatch('ADD_CORPUS_INFOS', {corpusList: [corpus('c1', '2024-01-01'), corpus('c2', '2024-02-01')]});
  dispatch('ADD_CORPUS_IDS_BY_PARENT', {parent: 'g1', corpusIds: ['c1'], totalCnt: 1, pagingMode: 'pageLoad'});
  dispatch('ADD_CORPUS_IDS_BY_PARENT', {parent: 'g1', corpusIds: ['c2']});
  expect(getCorpusListByParentId(state(), 'g1')).toMatchObject({totalCnt: 1, corpusList: [{id: 'c2'}, {id: 'c1'}]});

  dispatch('UPDATE_CORPUS_INFO', {corpusInfo: {id: 'c1', articleCnt: 3}});
  expect(corpusInfoById(state(), 'c1')).toMatchObject({articleCnt: 3, contributorCnt: 2, createdAt: '2024-01-01'});
  dispatch('RM_CORPUS_IDS_BY_PARENT', {parent: 'g1', corpusIds: ['c2']});
  expect(getCorpusIdsByParentId(state(), 'g1')).toEqual({totalCnt: 1, corpusIds: ['c1']});
  // a refresh after another teacher has deleted the last corpus
  dispatch('ADD_CORPUS_IDS_BY_PARENT', {parent: 'g1', corpusIds: [], totalCnt: 0, pagingMode: 'pageLoad'});
  expect(getCorpusIdsByParentId(state(), 'g1')).toEqual({totalCnt: 0, corpusIds: []});
});

test('a corpus whose contributors are null has an empty list of contributors', () => {
  expect(Corpus.parseAsPureObject({...{id: 'c'}, contributors: null})).toEqual({
    id: 'c',
    contributors: [],
    contributorCnt: 0,
  });
  expect(Corpus.parseAsPureObject(undefined)).toEqual({});
});
