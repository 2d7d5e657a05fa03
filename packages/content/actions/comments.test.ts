/** @jest-environment node */
import type {Backend} from '@/backend/backend';
import {idFromName} from '@/backend/ids';
import {feedId} from '@/backend/seeds/articles';
import {groupId} from '@/backend/seeds/groups';
import {settle} from '@/backend/testBackend.fixture';
import {bindActionCreator} from '@/packages/common/Container';
import {runCloudFunc} from '@/packages/common/cloud/run';
import type {CommentParentType} from '@/packages/common/contract/feedShapes';
import {outcome} from '@/packages/common/outcome';
import {callsOf, type TestStore} from '@/packages/user/actions/startUserStore.fixture';
import {fetchUserInfo} from '@/packages/user/actions/users';
import {userDetailById} from '@/packages/user/selectors/session';
import {commentById, commentIdsByParentId, getMixedComments} from '../model/comment/selectors';
import {feedById, reviewById} from '../model/feed/lookups';
import {getGroupById} from '../model/group/selectors';
import * as actions from '.';
import {failNextCall} from './networkTrouble.fixture';
import {startContent} from './startContent.fixture';

const ME = '唐果';
const ARTICLE = feedId('外婆的秤');
const REVIEW = idFromName('review:沈砚秋:外婆的秤');
const CLASS = groupId('初中2班', '纸鹤中学');
const TEACHER = idFromName('沈砚秋');

let backend: Backend;
let store: TestStore;

beforeEach(async () => {
  ({backend, store} = await startContent(ME));
});

const state = () => store.getState();
const run = <P, R>(create: (params: P) => R, params: P) =>
  outcome(bindActionCreator(create as any, store.dispatch) as (params: any) => unknown, params);
const childrenOf = (id: string) => commentIdsByParentId(state(), id);

const said = (text: string, parentType: CommentParentType, replyTo?: string) => ({
  text,
  abstract: text,
  parentType,
  replyTo,
  atUsers: [],
});

/** All comment counts, in the store (`held`) and at the backend (`real`). */
async function counts() {
  const {feed} = await runCloudFunc('wexaFetchFeedContentSimple', {feedId: ARTICLE});
  const {datas} = await runCloudFunc('wexaFetchFeedReviews', {feedId: ARTICLE, articleRequired: true});
  const [group] = await runCloudFunc('wexaFetchGroupsByIdList', {groupIds: [CLASS]});
  const board = backend.db.count('Comment', {rootId: TEACHER});
  const [heldFeed, heldGroup] = [feedById(state(), ARTICLE), getGroupById(state(), CLASS)];
  const of = (one: {commentCount: number; directCommentCount: number; totalCommentCount: number}) => [
    one.commentCount,
    one.directCommentCount,
    one.totalCommentCount,
  ];
  const review = datas.find(({review}) => review.objectId === REVIEW)!.review;
  return {
    held: [
      ...of(heldFeed),
      heldFeed.totalSocialCount,
      ...of(heldGroup),
      reviewById(state(), REVIEW).commentCount,
      userDetailById(state(), TEACHER).totalCommentCount,
    ],
    real: [...of(feed), feed.totalSocialCount, ...of(group), review.commentCount, board],
  };
}

async function open() {
  await store.dispatch(actions.fetchFeedContent({feedId: ARTICLE}));
  await store.dispatch(actions.fetchCommentParentDetailInfo({parentInfo: {id: CLASS, type: 'group'}}));
  await store.dispatch(fetchUserInfo({userId: TEACHER}));
  await settle();
}

test.each<[CommentParentType, string]>([
  ['feed', ARTICLE],
  ['review', REVIEW],
  ['group', CLASS],
  ['user', TEACHER],
])('under a %s, a comment and two levels of replies are counted, and deleted together', async (type, id) => {
  await open();
  const before = await counts();
  expect(before.held).toEqual(before.real);

  const first = await run(actions.publishComment, {parentId: id, ...said('我也来说一句', type)});
  expect(first).toEqual({ok: true, value: {parentId: id, point: 1}});
  const comment = childrenOf(id).at(-1)!;
  expect(commentById(state(), comment)).toMatchObject({text: '我也来说一句', creatorId: idFromName(ME), parent: id});

  await run(actions.publishComment, {parentId: comment, ...said('补充一句', 'comment')});
  const [reply] = childrenOf(comment);
  await run(actions.publishComment, {parentId: reply, ...said('再补一句', 'comment', idFromName(ME))});
  expect(childrenOf(comment).map(one => commentById(state(), one).text)).toEqual(['补充一句', '再补一句']);
  expect(commentById(state(), comment).commentCount).toBe(2);
  const written = await counts();
  expect(written.held).toEqual(written.real);
  expect(written.real).not.toEqual(before.real);

  await run(actions.deleteComment, {commentId: childrenOf(comment)[1]});
  expect(commentById(state(), comment).commentCount).toBe(1);
  expect(await run(actions.deleteComment, {commentId: comment})).toMatchObject({ok: true});
  expect(childrenOf(id)).not.toContain(comment);
  expect(await counts()).toEqual(before);
});

test('a comment of whitespace only can be published', async () => {
  await open();
  expect(await run(actions.publishComment, {parentId: ARTICLE, ...said(' \n ', 'feed')})).toMatchObject({ok: true});
});

test('the notice about a comment names its group or article', async () => {
  await open();
  const parentInfo = {id: CLASS, type: 'group'} as const;
  const notifyPayload = {nickname: '别人', groupType: 'plate', remark: '原样'};
  await run(actions.publishComment, {parentInfo, commentInfo: said('大家好', 'group'), notifyPayload});
  await run(actions.publishComment, {parentId: ARTICLE, ...said('好看', 'feed'), platform: 'android'});
  const [onBoard, onArticle] = callsOf(backend, 'wexaPostComment').map(({params}) => params as any);
  expect(onBoard.notifyPayload).toMatchObject({nickname: ME, groupId: CLASS, groupType: 'classSite', remark: '原样'});
  expect(onArticle.notifyPayload).toMatchObject({feedId: ARTICLE, title: '外婆的秤', feedType: 'article'});
  expect(notifyPayload.nickname).toBe('别人');
});

test('a comment that also forwards the article raises the forward count and earns a point', async () => {
  await open();
  const {repostCount} = feedById(state(), ARTICLE);
  const {availablePoint} = userDetailById(state(), idFromName(ME));
  await run(actions.publishComment, {parentId: ARTICLE, ...said('转给同桌', 'feed'), repostFlag: true});
  expect(feedById(state(), ARTICLE).repostCount).toBe(repostCount + 1);
  expect(userDetailById(state(), idFromName(ME)).availablePoint).toBe(availablePoint + 1);
  const {feed} = await runCloudFunc('wexaFetchFeedContentSimple', {feedId: ARTICLE});
  expect(feed.repostCount).toBe(repostCount + 1);
});

const FAILURES: [name: string, fail: (func: string) => void][] = [
  ['is refused', func => backend.control.answer({func, error: {code: 403, message: '不行'}, times: 1})],
  ['finds no network', () => void jest.spyOn(backend, 'request').mockRejectedValue(new TypeError('no network'))],
];

test.each(FAILURES)('a comment or deletion that %s isn’t shown as done, and can be retried', async (_name, fail) => {
  await open();
  await store.dispatch(actions.fetchCommentsByParent({parentInfo: {id: ARTICLE, type: 'feed'}, page: 0}));
  await settle();
  const own = childrenOf(ARTICLE).find(id => commentById(state(), id).creatorId === idFromName(ME))!;
  const shown = () => [state().comment, state().feed, state().user.profiles];
  const before = shown();
  const comment = {parentId: ARTICLE, ...said('再来一句', 'feed'), repostFlag: true};

  fail('wexaPostComment');
  expect(await run(actions.publishComment, comment)).toMatchObject({ok: false});
  fail('wexaDeleteComment');
  expect(await run(actions.deleteComment, {commentId: own})).toMatchObject({ok: false});
  shown().forEach((slice, at) => {
    expect(slice).toBe(before[at]);
  });

  jest.restoreAllMocks();
  expect(await run(actions.publishComment, comment)).toMatchObject({ok: true});
  expect(await run(actions.deleteComment, {commentId: own})).toMatchObject({ok: true});
  expect(childrenOf(ARTICLE)).not.toContain(own);
});

test.each<[string, (comment: string) => object]>([
  ['an article', () => ({parentId: ARTICLE, ...said('只说一次', 'feed')})],
  ['a comment', comment => ({parentId: comment, ...said('只说一次', 'comment', TEACHER)})],
])('a comment on %s whose response was lost isn’t stored twice by a retry', async (_what, params) => {
  await open();
  await store.dispatch(actions.fetchCommentsByParent({parentInfo: {id: ARTICLE, type: 'feed'}, page: 0}));
  await settle();
  const comment = params(childrenOf(ARTICLE)[0]);
  const written = () => backend.db.count('Comment', {text: '只说一次'});
  failNextCall(backend, 'wexaPostComment', 'cut off');
  expect(await run(actions.publishComment as any, comment)).toMatchObject({ok: false});
  expect(written()).toBe(1);
  expect(await run(actions.publishComment as any, comment)).toMatchObject({ok: true});
  expect(written()).toBe(1);
  // after a success, equal text is a new comment
  expect(await run(actions.publishComment as any, comment)).toMatchObject({ok: true});
  expect(written()).toBe(2);
});

const comment = {parentId: ARTICLE, ...said('只说一次', 'feed')};

test('a comment is reported as published if only its response was lost', async () => {
  await open();
  failNextCall(backend, 'wexaPostComment', 'not answered');
  expect(await run(actions.publishComment as any, comment)).toMatchObject({ok: true});
  expect(childrenOf(ARTICLE)).toContain(backend.db.first('Comment', {text: '只说一次'})?.objectId);
  // equal text is a new comment
  expect(await run(actions.publishComment as any, comment)).toMatchObject({ok: true});
  expect(backend.db.count('Comment', {text: '只说一次'})).toBe(2);
});
const forward = {feedId: ARTICLE, message: '只说一次', atUsers: []};

describe.each([
  ['comment', 'forward', 'wexaPostComment', 'wexaRepostFeed', actions.publishComment, comment, 'repostFlag'],
  ['forward', 'comment', 'wexaRepostFeed', 'wexaPostComment', actions.repostFeed, forward, 'syncToCommentFlag'],
] as const)('a %s whose response was lost', (_what, other, func, otherFunc, create, words, flag) => {
  const say = (isBoth: boolean) => run(create as any, {...words, [flag]: isBoth});
  const made = () => [
    backend.db.count('Comment', {text: '只说一次'}),
    backend.db.count('Status', {content: ARTICLE, message: '只说一次'}),
  ];

  test(`is stored once, and so is the ${other} that the retry adds`, async () => {
    await open();
    failNextCall(backend, func, 'cut off');
    expect(await say(false)).toMatchObject({ok: false});
    failNextCall(backend, otherFunc, 'not answered');
    expect(await say(true)).toMatchObject({ok: false});
    // loads the object that `otherFunc` has made although its response was lost: the next try must not make another
    const load: any = otherFunc === 'wexaRepostFeed' ? actions.fetchUserTimelineDatas : actions.fetchCommentsByParent;
    await store.dispatch(load({operType: 'pull', parentInfo: {id: ARTICLE, type: 'feed'}, page: 0}));
    await settle();
    expect(await say(true)).toMatchObject({ok: true});
    expect(made()).toEqual([1, 1]);
    // after a success, equal text is a new comment or forward
    expect(await say(true)).toMatchObject({ok: true});
    expect(made()).toEqual([2, 2]);
  });

  test(`is stored once if only the first try added a ${other}; a refused ${other} doesn’t fail the retry`, async () => {
    await open();
    failNextCall(backend, func, 'cut off');
    expect(await say(true)).toMatchObject({ok: false});
    expect(await say(false)).toMatchObject({ok: true});
    expect(made()).toEqual([1, 1]);
    failNextCall(backend, func, 'cut off');
    expect(await say(false)).toMatchObject({ok: false});
    failNextCall(backend, otherFunc, 'refused');
    expect(await say(true)).toMatchObject({ok: true});
    expect(made().sort()).toEqual([1, 2]);
  });
});

test('a retry sends a comment that never arrived, even if earlier ones are equal or can’t be fetched', async () => {
  await open();
  await run(actions.publishComment, {parentId: ARTICLE, ...said('开头', 'feed')});
  const thread = childrenOf(ARTICLE).at(-1)!;
  const written = () => backend.db.find('Comment', {text: '谢谢'}).map(({replyTo}) => replyTo);
  const thank = (name: string) =>
    run(actions.publishComment, {parentId: thread, ...said('谢谢', 'comment', idFromName(name))});
  await thank('林小满');
  for (const name of ['许多多', '林小满']) {
    failNextCall(backend, 'wexaPostComment', 'not sent');
    expect(await thank(name)).toMatchObject({ok: false});
    expect(await thank(name)).toMatchObject({ok: true});
  }
  expect(written()).toEqual(['林小满', '许多多', '林小满'].map(idFromName));
  failNextCall(backend, 'wexaPostComment', 'not sent');
  await thank('许多多');
  failNextCall(backend, 'wexaFetchCommentsByParent', 'refused');
  expect(await thank('许多多')).toMatchObject({ok: true});
  expect(written()).toHaveLength(4);
});

test('in the website’s lists a new comment comes first, and a new reply last', async () => {
  const platform = 'web';
  const feed = {id: ARTICLE, type: 'feed'} as const;
  await run(actions.fetchMixedCommentsByParent, {parentInfo: feed, pagingMode: 'pageLoad'});
  const rows = () => getMixedComments(state(), ARTICLE);
  const ids = () => rows().map(({comment}) => comment.id);
  const before = ids();
  await run(actions.publishComment, {parentId: ARTICLE, ...said('第一', 'feed'), platform});
  const commentId = rows()[0].comment.id!;
  await run(actions.publishComment, {parentId: commentId, ...said('第二', 'comment'), platform});
  expect(rows()[0]).toMatchObject({comment: {text: '第一'}, subComments: [{text: '第二'}], subCommentCount: 1});
  expect(ids()).toEqual([commentId, ...before]);
  await run(actions.deleteComment, {commentId, platform});
  expect(ids()).toEqual(before);
});
