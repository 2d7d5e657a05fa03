import {idFromName} from '@/backend/ids';
import {feedId} from '@/backend/seeds/articles';
import {groupId} from '@/backend/seeds/groups';
import {delayResponse} from '@/backend/testBackend.fixture';
import {fetchUserInfo} from '@/packages/user/actions/users';
import * as ContentActions from '../actions';
import {CommentDetailContainer} from './CommentDetailContainer';
import {CommentListContainer} from './CommentListContainer';
import {MemoizeCommentDetailContainer} from './MemoizeCommentDetailContainer';
import {MemoizeCommentListContainer} from './MemoizeCommentListContainer';
import {mountAs} from './mounting.fixture';

const ARTICLE = {id: feedId('最后一班地铁开往海底'), type: 'feed'} as const;
const QUESTION = idFromName('comment:如果这班地铁真的开，你们会带什么上车？');
const OWN = idFromName('comment:我也想在珊瑚路站下车。');
const ON_BOARD = idFromName('comment:我可以负责关灯和开灯。');
const REVIEW = idFromName('review:沈砚秋:外婆的秤');

test('a list of comments grows page by page, keeps its rows when a page fails, and re-renders only for its own changes', async () => {
  const isLogined = () => 'first';
  const {backend, view, viewProps, dispatch, load} = await mountAs('林小满', MemoizeCommentListContainer, {
    parentInfo: ARTICLE,
    injectedProps: {injected: isLogined, activeUserId: () => 'somebody'},
  });
  expect(viewProps()).toMatchObject({datas: [], injected: 'first', activeUserId: 'somebody'});
  expect(await load({platform: 'android'})).toMatchObject({ok: true, value: {length: 10}});
  const ids = () => viewProps().datas.map(({id}: {id: string}) => id);
  const firstPage = ids();
  backend.control.answer({func: 'wexaFetchCommentsByParent', error: {code: 1, message: '忙'}, times: 1});
  expect(await load({page: 1})).toMatchObject({ok: false});
  expect(ids()).toEqual(firstPage);
  expect(await load({page: 1})).toMatchObject({value: {length: 4}});
  expect(ids().slice(0, 10)).toEqual(firstPage);
  expect(viewProps().datas.find(({id}: {id: string}) => id === QUESTION).comments).toHaveLength(3);

  const before = view.mock.calls.length;
  await dispatch(ContentActions.fetchFeedContent({feedId: feedId('外婆的秤')}));
  expect(view).toHaveBeenCalledTimes(before);
  await dispatch(ContentActions.deleteComment({commentId: OWN}));
  expect(view.mock.calls.length).toBeGreaterThan(before);
  expect(ids()).not.toContain(OWN);
});

test('a comment reserves space for its first replies, but only until their request has ended', async () => {
  const {backend, viewProps, load} = await mountAs('林小满', MemoizeCommentListContainer, {parentInfo: ARTICLE});
  const func = 'wexaBatchedFetchSubComments';
  const isReserved = (comment: string) =>
    viewProps().datas.find(({id}: {id: string}) => id === comment).areRepliesLoading;
  const fail = delayResponse(backend, {func, error: {code: 1, message: '忙'}});
  await load();
  expect([QUESTION, OWN].map(isReserved)).toEqual([true, false]);
  await fail();
  expect(isReserved(QUESTION)).toBe(false);

  // somebody replies to a comment that had no replies when the list was loaded
  backend.db.create('Comment', {
    ...backend.db.first('Comment', {parentId: QUESTION})!,
    objectId: 'reply',
    parentId: OWN,
  });
  const release = delayResponse(backend, {func, answer: {dataList: [], userList: []}});
  await load({noCache: true});
  expect([QUESTION, OWN].map(isReserved)).toEqual([true, true]);
  await release();
  expect([QUESTION, OWN].map(isReserved)).toEqual([false, false]);
});

test('replies are sorted oldest first, and an admin of the group may delete all of them', async () => {
  const parentInfo = {id: QUESTION, type: 'comment'};
  const {viewProps, load} = await mountAs('林小满', MemoizeCommentListContainer, {parentInfo, isSubCommentList: true});
  await load({page: 0});
  await load({page: 1});
  expect(viewProps().datas.map(({nickname}: {nickname: string}) => nickname)).toHaveLength(12);
  expect(viewProps().datas[0]).toMatchObject({nickname: '林小满', isCreator: true});
  expect(viewProps()).toMatchObject({haveDeleteCommentPerm: false, haveDeleteReviewPerm: false});
  const run = await mountAs('林小满', MemoizeCommentListContainer, {parentInfo, isGroupAdmin: true});
  expect(run.viewProps()).toMatchObject({haveDeleteCommentPerm: true, haveDeleteReviewPerm: true});
});

test('the list for the website contains comments with the number of their replies', async () => {
  const {viewProps, load} = await mountAs('林小满', CommentListContainer, {parentInfo: ARTICLE});
  expect(await load({limit: 10})).toMatchObject({value: {length: 10, totalCnt: 14}});
  expect(viewProps().datas[0]).toMatchObject({comment: {id: QUESTION}, subCommentCount: 12});
  expect(viewProps()).not.toHaveProperty('haveDeleteReviewPerm');
});

test.each([
  ['MemoizeCommentDetailContainer', MemoizeCommentDetailContainer],
  ['CommentDetailContainer', CommentDetailContainer],
])('%s shows the author passed by the previous page until he is in the store', async (_name, Page) => {
  const creator = {id: idFromName('许多多'), nickname: '多多'};
  const {viewProps, dispatch} = await mountAs('林小满', Page, {params: {commentId: ON_BOARD}, creator});
  expect(viewProps().creator).toBe(creator);
  await dispatch(ContentActions.fetchCommentOrReviewById({id: ON_BOARD}));
  const CLASS = groupId('初中2班', '纸鹤中学');
  expect(viewProps()).toMatchObject({
    text: '我可以负责关灯和开灯。',
    parent: CLASS,
    name: '初中2班',
    subType: 'classSite',
  });
  expect(viewProps().creator.nickname).toBe('许多多');
  await dispatch(fetchUserInfo({userId: creator.id}));
  expect(viewProps().creatorDetail.school).toBe('纸鹤中学');
});

test('the page of a review shows its text, stars and author', async () => {
  const {viewProps, dispatch} = await mountAs('林小满', MemoizeCommentDetailContainer, {
    commentId: REVIEW,
    commentType: 'review',
  });
  await dispatch(ContentActions.fetchCommentOrReviewById({id: REVIEW, type: 'review'}));
  expect(viewProps()).toMatchObject({score: 5, nickname: '沈砚秋', feedId: feedId('外婆的秤')});
  expect(viewProps().content).toContain('一杆秤');
});
