/** @jest-environment node */
import type {Backend} from '@/backend/backend';
import {idFromName} from '@/backend/ids';
import {feedId} from '@/backend/seeds/articles';
import {groupId} from '@/backend/seeds/groups';
import {settle} from '@/backend/testBackend.fixture';
import {bindActionCreator} from '@/packages/common/Container';
import {outcome} from '@/packages/common/outcome';
import {callsOf, type TestStore} from '@/packages/user/actions/startUserStore.fixture';
import {userInfoById} from '@/packages/user/selectors/session';
import {commentById, commentDetailById, commentIdsByParentId, getMixedComments} from '../model/comment/selectors';
import {articleById, feedById, reviewById} from '../model/feed/lookups';
import {getGroupById, getGroupMembers} from '../model/group/selectors';
import * as actions from '.';
import {startContent} from './startContent.fixture';

const ALREADY_FETCHING = {id: feedId('最后一班地铁开往海底'), type: 'feed'} as const;
const QUESTION = idFromName('comment:如果这班地铁真的开，你们会带什么上车？');
const CLASS = {id: groupId('初中2班', '纸鹤中学'), type: 'group'} as const;
const SCALE = feedId('外婆的秤');
const REVIEW = idFromName('review:沈砚秋:外婆的秤');

let backend: Backend;
let store: TestStore;

beforeEach(async () => {
  ({backend, store} = await startContent('林小满'));
});
afterEach(() => jest.restoreAllMocks());

const state = () => store.getState();
const run = (create: (params: any) => unknown, params: object) =>
  outcome(bindActionCreator(create, store.dispatch), params) as any;

test('comments are fetched in pages, each with its first replies; a first page replaces the list', async () => {
  const lengths: number[] = [];
  for (const page of [0, 1, 2]) {
    const {value} = await run(actions.fetchCommentsByParent, {parentInfo: ALREADY_FETCHING, page, pageSize: 10});
    lengths.push(value.length);
  }
  await settle();
  expect(lengths).toEqual([10, 4, 0]);
  expect(commentIdsByParentId(state(), ALREADY_FETCHING.id)).toHaveLength(14);
  expect(callsOf(backend, 'wexaBatchedFetchSubComments')).toHaveLength(3);
  const question = commentDetailById(state(), QUESTION, 'android');
  expect(question).toMatchObject({nickname: '纪晴川', commentCount: 12, moreCommentFlag: true});
  expect(question.comments.map(({nickname, replyToName}) => [nickname, replyToName])).toEqual([
    ['林小满', '纪晴川'],
    ['何以舟', '纪晴川'],
    ['秦岭雪', '纪晴川'],
  ]);
  await run(actions.fetchCommentsByParent, {parentInfo: ALREADY_FETCHING, page: 0, pageSize: 10});
  expect(commentIdsByParentId(state(), ALREADY_FETCHING.id)).toHaveLength(10);
});

test('replies to a comment are fetched in pages, without a request for further replies', async () => {
  const parentInfo = {id: QUESTION, type: 'comment'};
  for (const page of [0, 1]) {
    await run(actions.fetchCommentsByParent, {parentInfo, page, pageSize: 10, isSubCommentList: true});
  }
  await settle();
  expect(commentIdsByParentId(state(), QUESTION)).toHaveLength(12);
  expect(callsOf(backend, 'wexaBatchedFetchSubComments')).toEqual([]);
});

test('comments on a group’s message board come with their authors’ memberships', async () => {
  await run(actions.fetchCommentParentDetailInfo, {parentInfo: CLASS});
  await run(actions.fetchCommentsByParent, {parentInfo: CLASS, page: 0});
  expect(getGroupById(state(), CLASS.id)).toMatchObject({name: '初中2班', directCommentCount: 12});
  expect(commentIdsByParentId(state(), CLASS.id)).toHaveLength(12);
  expect(getGroupMembers(state(), CLASS.id).length).toBeGreaterThan(2);
});

test('the website can fetch comments with replies, all replies to a comment, and an article’s comments', async () => {
  const first = await run(actions.fetchMixedCommentsByParent, {parentInfo: ALREADY_FETCHING, limit: 10});
  expect(first.value).toEqual({length: 10, totalCnt: 14});
  await run(actions.fetchMixedCommentsByParent, {parentInfo: ALREADY_FETCHING, limit: 10, page: 1});
  expect(getMixedComments(state(), ALREADY_FETCHING.id)).toHaveLength(14);
  const question = () => getMixedComments(state(), ALREADY_FETCHING.id).find(({comment}) => comment.id === QUESTION)!;
  expect(question()).toMatchObject({subCommentCount: 12, subComments: {length: 3}});
  const replies = await run(actions.fetchSubComments, {commentId: QUESTION, limit: 20});
  expect(replies.value).toEqual({length: 12, totalCnt: 12});
  expect(question().subComments).toHaveLength(12);

  expect(await run(actions.fetchFeedComments, {feedId: SCALE})).toMatchObject({ok: true});
  const textsBelow = (id: string) => commentIdsByParentId(state(), id).map(below => commentById(state(), below).text);
  expect(commentIdsByParentId(state(), SCALE).flatMap(textsBelow)).toContain('十七路吗？');
});

test('a review that is fetched alone comes with its text, and the article’s other reviews stay', async () => {
  await store.dispatch(actions.fetchFeedReviews({feedId: SCALE}));
  const before = feedById(state(), SCALE).reviews;
  expect(before.size).toBeGreaterThan(1);
  const {value} = await run(actions.fetchCommentOrReviewById, {id: REVIEW, type: 'review', feedId: SCALE});
  expect(value).toMatchObject({active: 1, dataType: 'review', parentType: 'feed', parent: {id: SCALE}});
  expect(feedById(state(), SCALE).reviews).toEqual(before);
  expect(feedById(state(), SCALE).title).toBe('外婆的秤');
  expect(articleById(state(), reviewById(state(), REVIEW).articleId).content).toContain('一杆秤');
});

test('a comment that is fetched alone comes with its parent and author; a deleted one has `active` 0', async () => {
  const {value} = await run(actions.fetchCommentOrReviewById, {id: QUESTION});
  expect(value).toMatchObject({active: 1, dataType: 'comment', parent: {id: ALREADY_FETCHING.id}});
  expect(userInfoById(state(), commentById(state(), QUESTION).creatorId).nickname).toBe('纪晴川');
  expect(feedById(state(), ALREADY_FETCHING.id).title).toBe('最后一班地铁开往海底');
  const onBoard = idFromName('comment:我可以负责关灯和开灯。');
  await run(actions.fetchCommentOrReviewById, {id: onBoard, type: 'comment'});
  expect(getGroupById(state(), CLASS.id).name).toBe('初中2班');
  backend.db.remove('Comment', QUESTION);
  expect(await run(actions.fetchCommentOrReviewById, {id: QUESTION})).toMatchObject({ok: true, value: {active: 0}});
});

const LISTS: [name: string, create: (params: any) => unknown, func: string, params: object][] = [
  ['comments', actions.fetchCommentsByParent, 'wexaFetchCommentsByParent', {parentInfo: ALREADY_FETCHING, page: 0}],
  ['replies', actions.batchedFetchSubComments, 'wexaBatchedFetchSubComments', {parentInfoList: [], subCommentCount: 3}],
  [
    'comments for the website',
    actions.fetchMixedCommentsByParent,
    'wexaFetchMixedCommentsByParent',
    {parentInfo: ALREADY_FETCHING},
  ],
  ['all replies', actions.fetchSubComments, 'wexaFetchSubComments', {commentId: QUESTION}],
  ['comments of an article', actions.fetchFeedComments, 'wexaFetchFeedComments', {feedId: ALREADY_FETCHING.id}],
  ['a comment', actions.fetchCommentOrReviewById, 'wexaFetchCommentOrReviewById', {id: QUESTION}],
  [
    'the parent of a comment',
    actions.fetchCommentParentDetailInfo,
    'wexaFetchCommentParentDetailInfo',
    {parentInfo: ALREADY_FETCHING},
  ],
];

test.each(LISTS)('fetching %s changes nothing when it is refused or the network fails', async (_name, ...asked) => {
  const [create, func, params] = asked;
  await run(create, params);
  await settle();
  const {comment, feed} = state();
  const again = {...params, noCache: true};
  backend.control.answer({func, error: {code: 403, message: '不行'}, times: 1});
  expect(await run(create, again)).toMatchObject({ok: false, error: {code: 403}});
  jest.spyOn(backend, 'request').mockRejectedValue(new TypeError('no network'));
  expect(await run(create, again)).toMatchObject({ok: false});
  expect([state().comment, state().feed]).toEqual([comment, feed]);
});
