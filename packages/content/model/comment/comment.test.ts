import {UserDetail} from '@/packages/user/records/UserDetail';
import {UserInfo} from '@/packages/user/records/UserInfo';
import {testState} from '../lists/testState';
import {
  commentBaseInfoById,
  commentById,
  commentDetailById,
  commentIdsByParentId,
  getMinCommentTime,
  getMixedComments,
} from './selectors';

const at = (minute: number) => new Date(Date.UTC(2024, 4, 1, 8, minute)).toISOString();

/** A comment as the backend sends it. */
const comment = (id: string, minute: number, parent: string, parentType = 'comment') => ({
  objectId: id,
  text: `第${minute}句`,
  parent: {objectId: parent},
  parentType,
  creator: {objectId: 'u1'},
  likeUsers: [{objectId: 'u2'}],
  likeCount: 1,
  commentCount: 0,
  atUsers: [{id: 'u2', nickname: '谷雨'}],
  createdAt: at(minute),
});

const author = {
  userInfo: new UserInfo({id: 'u1', nickname: '小满', type: 'parent'}),
  userDetail: new UserDetail({id: 'd1', userId: 'u1', school: '一中'}),
};

function discussion() {
  const store = testState();
  store.dispatch('UPDATE_USERS', {userList: [author]});
  store.dispatch('ADD_COMMENTS', {comments: [comment('c1', 0, 'f1', 'feed')] as any[]});
  store.dispatch('SET_PARENT_CHILDS_PAIRS', {parentChildsPairs: [{key: 'f1', value: ['c1']}]});
  return store;
}

test('replies to a comment are sorted, counted and deleted', () => {
  const {dispatch, state} = discussion();
  const parentInfo = {id: 'c1', type: 'comment', parentInfo: {id: 'f1', type: 'feed'}};
  for (const minute of [3, 1, 2, 5, 4]) {
    dispatch('POST_COMMENT_SUCCESS', {parentInfo, comment: comment(`r${minute}`, minute, 'c1')});
    dispatch('UPDATE_PARENT_CHILDS_PAIRS', {parentChildsPairs: [{key: 'c1', value: [`r${minute}`]}]});
  }
  const phone = commentDetailById(state(), 'c1', 'android');
  expect(phone.comments.map(reply => reply.id)).toEqual(['r1', 'r2', 'r3']);
  expect(phone).toMatchObject({commentCount: 5, moreCommentFlag: true, nickname: '小满', creatorId: 'u1'});
  expect(commentDetailById(state(), 'c1', 'web').comments).toHaveLength(5);
  expect(getMinCommentTime(state(), 'c1', 2).toISOString()).toBe(at(4));
  expect(getMinCommentTime(state(), 'c1', 10).toISOString()).toBe(at(1));

  dispatch('DELETE_COMMENT_SUCCESS', {parentInfo, commentId: 'r1', subCommentCount: 2});
  expect(commentIdsByParentId(state(), 'c1')).toEqual(['r3', 'r2', 'r5', 'r4']);
  expect(commentById(state(), 'c1').commentCount).toBe(2);
  dispatch('DELETE_COMMENT_SUCCESS', {parentInfo, commentId: 'r2', subCommentCount: 2});
  expect(commentById(state(), 'c1').commentCount).toBe(0);
  expect(commentById(state(), 'r2').id).toBeUndefined();
});

test('a comment has its author, parent and likes, whether the backend sends pointers or plain ids', () => {
  const {dispatch, state} = discussion();
  dispatch('ADD_COMMENTS', {
    comments: [
      {
        id: 'c2',
        text: '好',
        parent: 'f1',
        parentType: 'feed',
        creatorId: 'u1',
        replyTo: 'u1',
        likeUsers: ['u2'],
      } as any,
    ],
  });
  const shown = commentBaseInfoById(state(), 'c1');
  expect(shown).toMatchObject({parentId: 'f1', nickname: '小满', atUsers: [{id: 'u2'}], content: '第0句'});
  expect(shown.creatorDetail.school).toBe('');
  expect(commentBaseInfoById(state(), 'c2')).toMatchObject({parentId: 'f1', nickname: '小满', replyToName: '小满'});
  expect(commentBaseInfoById(state(), 'gone')).toMatchObject({atUsers: [], replyToName: undefined, id: undefined});
});

test('a like is counted once for each user, and can be undone', () => {
  const {dispatch, state} = discussion();
  const like = {parentId: 'c1', parentType: 'comment', activeUser: 'u3', comment: {objectId: 'c1', likeCount: 2}};
  dispatch('POST_LIKE_SUCCESS', like);
  dispatch('POST_LIKE_SUCCESS', like);
  expect(commentById(state(), 'c1').toJS()).toMatchObject({likeFlag: true, likeCount: 2, likeUsers: ['u2', 'u3']});
  dispatch('POST_UNLIKE_SUCCESS', {...like, comment: {likeCount: 1}});
  expect(commentById(state(), 'c1').toJS()).toMatchObject({likeFlag: false, likeCount: 1, likeUsers: ['u2']});
});

test('new comments are listed first and new replies last, and unchanged rows stay the same objects', () => {
  const {dispatch, state} = discussion();
  const feed = {id: 'f1', type: 'feed'};
  dispatch('ADD_COMMENTS', {
    comments: ['c2', 'c3', 'r1', 'r2'].map((id, index) => comment(id, index, 'f1', 'feed')) as any[],
  });
  dispatch('SET_PARENT_MIXED_COMMENTS', {
    parentInfo: feed,
    comments: [{id: 'c1'}, {id: 'c2'}],
    subCommentsObj: {c1: {datas: [{id: 'r1'}], totalCnt: 1}},
    totalCnt: 2,
    pagingMode: 'pageLoad',
  });
  const before = getMixedComments(state(), 'f1');
  dispatch('UPDATE_PARENT_MIXED_COMMENTS', {operType: 'add', parentInfo: feed, commentId: 'c3'});
  dispatch('UPDATE_PARENT_MIXED_COMMENTS', {operType: 'add', parentInfo: {id: 'c1', type: 'comment'}, commentId: 'r2'});
  const after = getMixedComments(state(), 'f1');
  expect(after.map(row => row.comment.id)).toEqual(['c3', 'c1', 'c2']);
  expect(after[1]).toMatchObject({subCommentCount: 2, subComments: [{id: 'r1'}, {id: 'r2'}]});
  expect(after[2]).toBe(before[1]);

  dispatch('DEL_SYS_BROAD', 'none');
  dispatch('ADD_COMMENTS', {comments: [comment('elsewhere', 9, 'f2', 'feed')] as any[]});
  expect(getMixedComments(state(), 'f1')).toBe(after);
  for (const commentId of ['c1', 'c2', 'c3', 'c3']) {
    dispatch('UPDATE_PARENT_MIXED_COMMENTS', {operType: 'delete', parentInfo: feed, commentId});
  }
  expect(getMixedComments(state(), 'f1')).toEqual([]);
  expect(state().comment.commentInfosByParentId.get('f1')?.totalCnt).toBe(0);
});
