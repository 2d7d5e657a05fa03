import type {ActionType} from '@/packages/common/actions';
import type {RootState} from '@/packages/common/state';
import * as comments from '../comment/selectors';
import * as corpora from '../corpus/selectors';
import * as broadcasts from '../sysBroad/selectors';
import * as timelines from '../timeline/selectors';
import * as contentLists from './contentList/selectors';
import * as feedLists from './feedList/selectors';
import {testState} from './testState';

const types = `
  ADD_COMMENTS SET_PARENT_CHILDS_PAIRS UPDATE_PARENT_CHILDS_PAIRS SET_PARENT_MIXED_COMMENTS
  UPDATE_PARENT_MIXED_COMMENTS POST_COMMENT_SUCCESS DELETE_COMMENT_SUCCESS POST_LIKE_SUCCESS
  ADD_CORPUS_INFOS UPDATE_CORPUS_INFO ADD_CORPUS_IDS_BY_PARENT RM_CORPUS_IDS_BY_PARENT
  ADD_USER_TIMELINE_DATAS ADD_USER_PERSONAL_TIMELINE_DATAS ADD_TIMELINE_DETAIL ADD_FEED_REPOST_RECORDS
  DELETE_TIMELINE_SUCCESS REPOST_TIMELINE_SUCCESS ADD_SYS_BROAD_LIST ADD_USER_DRAFTS ADD_USER_FEEDS
  ADD_TAG_FEEDS ADD_PRIVACY_FEEDS ADD_HOMEWORK_SEARCH_FEEDS ADD_FEED_BANK_SEARCH_DATAS ADD_FEED_RATOUT
  APPROVE_RATOUT_APPLY ADD_RANK_DATAS ADD_RECOMMEND_DATAS ADD_CONTENT_FLOW_DATAS ADD_FOLLOWEE_DATAS
  DELETE_GROUP_CONTRIBUTIONS
`
  .trim()
  .split(/\s+/) as ActionType[];

const junk = [
  undefined,
  null,
  'x',
  7,
  {},
  [],
  [null],
  [{}],
  {id: 'x', datas: 'x'},
  [{id: 'x', feed: null, atUsers: 5}],
];

const selectors = Object.values({...comments, ...corpora, ...broadcasts, ...timelines, ...contentLists, ...feedLists});

test('malformed responses break neither the reducers nor the selectors', () => {
  const {dispatch, state} = testState();
  for (const type of types) {
    for (const value of junk) {
      for (const key of ['x', undefined]) {
        // every field of the payload is malformed, except those that the client itself sets
        const own = {userId: key, dataKey: 'ORIGINAL_All', tagName: key, statusId: key, feedId: key, parent: key};
        const payload = new Proxy(own as any, {get: (target, field) => (field in target ? target[field] : value)});
        expect(() => dispatch(type, payload)).not.toThrow();
      }
    }
  }
  for (const select of selectors) {
    if (typeof select !== 'function' || select === comments.getSortedCommentIds) continue;
    for (const key of ['x', {type: 'ORIGINAL', groupId: 'x'}]) {
      expect(() => (select as (state: RootState, key: any) => unknown)(state(), key)).not.toThrow();
    }
  }
});
