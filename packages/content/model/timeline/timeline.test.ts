import {testState} from '../lists/testState';
import {Feed} from '../records/feed/Feed';
import {
  getFeedRepostRecords,
  getTimelineComments,
  getTimelineDetail,
  getUserPersonalTimelineDatas,
  getUserTimelineDatas,
  isFetchedTimeLine,
  timelineById,
} from './selectors';

const entry = (id: string, feedId = 'f1') => ({id, feedId, type: 'repostFeed', sourceId: 'u1', messageId: 5});
const ids = (rows: readonly {status: {id?: string}}[]) => rows.map(row => row.status.id);

function timeline() {
  const store = testState();
  store.dispatch('ADD_FEEDLIST_DATAS', {
    feeds: [new Feed({id: 'f1', creatorId: 'u1'}), new Feed({id: 'f2', active: 0})],
  });
  store.dispatch('ADD_USER_TIMELINE_DATAS', {userId: 'u1', datas: [entry('t1'), entry('t2', 'f2')]});
  return store;
}

test('a timeline has the loaded entries and the user’s own forwards until they are deleted', () => {
  const {dispatch, state} = timeline();
  dispatch('ADD_USER_TIMELINE_DATAS', {userId: 'u1', datas: [entry('t1'), entry('t3')]});
  expect(ids(getUserTimelineDatas(state(), 'u1'))).toEqual(['t1', 't3']);
  expect(getTimelineDetail(state(), 't2')).toMatchObject({status: {id: 't2'}, feed: {id: 'f2'}});
  dispatch('REPOST_TIMELINE_SUCCESS', {userId: 'u1', status: entry('t4')});
  for (let times = 0; times < 2; times += 1) {
    dispatch('ADD_USER_PERSONAL_TIMELINE_DATAS', {userId: 'u1', datas: [entry('t4')]});
  }
  expect(ids(getUserPersonalTimelineDatas(state(), 'u1'))).toEqual(['t4']);
  dispatch('ADD_FEED_REPOST_RECORDS', {feedId: 'f1', datas: [entry('t4'), entry('t1')]});
  expect(ids(getUserTimelineDatas(state(), 'u1'))).toEqual(['t4', 't1', 't3']);
  expect(ids(getFeedRepostRecords(state(), 'f1'))).toEqual(['t4', 't1']);

  dispatch('DELETE_TIMELINE_SUCCESS', {statusId: 't4', userId: 'u1', feedId: 'f1'});
  expect(ids(getUserTimelineDatas(state(), 'u1'))).toEqual(['t1', 't3']);
  expect(ids(getFeedRepostRecords(state(), 'f1'))).toEqual(['t1']);
  expect(getUserPersonalTimelineDatas(state(), 'u1')).toEqual([]);
  dispatch('ADD_USER_TIMELINE_DATAS', {userId: 'u1', datas: [], operType: 'pull'});
  expect(getUserTimelineDatas(state(), 'u1')).toEqual([]);
  expect([isFetchedTimeLine(state(), 'u1'), isFetchedTimeLine(state(), 'u2')]).toEqual([true, false]);
});

test('likes and comments of an entry can be added and removed', () => {
  const {dispatch, state} = timeline();
  const rows = getUserTimelineDatas(state(), 'u1');
  dispatch('ADD_COMMENTS', {comments: [{id: 'c1', creatorId: 'u1'}], statusId: 't1', pagingMode: 'pageLoad'});
  expect(getUserTimelineDatas(state(), 'u1')).toBe(rows);
  dispatch('ADD_COMMENTS', {comments: [{objectId: 'c2', creatorId: 'u1'}]});
  dispatch('POST_TIMELINE_COMMENT_SUCCESS', {statusId: 't1', commentId: 'c2'});
  dispatch('LIKE_TIMELINE_SUCCESS', {statusId: 't1'});
  expect(getTimelineComments(state(), 't1').map(row => row.comment.id)).toEqual(['c2', 'c1']);
  expect(timelineById(state(), 't1').toJS()).toMatchObject({commentCount: 1, likeFlag: true, likeCount: 1});
  for (let times = 0; times < 2; times += 1) {
    dispatch('DELETE_TIMELINE_COMMENT_SUCCESS', {statusId: 't1', commentId: 'c2'});
    dispatch('UNLIKE_TIMELINE_SUCCESS', {statusId: 't1'});
  }
  expect(timelineById(state(), 't1').toJS()).toMatchObject({totalCommentCount: 0, likeFlag: false, likeCount: 0});
  expect(getTimelineComments(state(), 't1').map(row => row.comment.id)).toEqual(['c1']);
});

test('a like is counted once, even if the entry was loaded again before the response to the like', () => {
  const {dispatch, state} = timeline();
  for (const [type, likeFlag] of [
    ['LIKE_TIMELINE_SUCCESS', true],
    ['UNLIKE_TIMELINE_SUCCESS', false],
  ] as const) {
    dispatch('ADD_TIMELINE_DETAIL', {status: {...entry('t1'), likeFlag, likeCount: 5}});
    dispatch(type, {statusId: 't1'});
    expect(timelineById(state(), 't1').toJS()).toMatchObject({likeFlag, likeCount: 5});
  }
});
