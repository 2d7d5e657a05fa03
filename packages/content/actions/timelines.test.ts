/** @jest-environment node */
import type {Backend} from '@/backend/backend';
import {idFromName} from '@/backend/ids';
import {feedId as feedOf} from '@/backend/seeds/articles';
import {delayResponse} from '@/backend/testBackend.fixture';
import {bindActionCreator} from '@/packages/common/Container';
import {outcome} from '@/packages/common/outcome';
import {unfollow} from '@/packages/user/actions/follows';
import {callsOf, type TestStore} from '@/packages/user/actions/startUserStore.fixture';
import {feedById} from '../model/feed/selectors';
import * as timeline from '../model/timeline/selectors';
import {fetchFeedContent} from './feedReading';
import {startContent} from './startContent.fixture';
import * as actions from './timelines';

const userId = idFromName('林小满');
const feedId = feedOf('外婆的秤');

let backend: Backend;
let store: TestStore;

beforeEach(async () => {
  ({backend, store} = await startContent('林小满'));
});

const state = () => store.getState();
const rows = () => timeline.getUserTimelineDatas(state(), userId);
const run = (creator: (params: any) => any, params: object) =>
  outcome(bindActionCreator(creator, store.dispatch), params as any);
const refresh = () => run(actions.fetchUserTimelineDatas, {operType: 'pull'});
const more = () => run(actions.fetchUserTimelineDatas, {});

test.each(['林小满', '沈砚秋'])('the timeline of %s has three pages, with entries of every type', async nickname => {
  ({store} = await startContent(nickname));
  const shown = () => timeline.getUserTimelineDatas(state(), idFromName(nickname));
  const lengths: number[] = [];
  for (let length = 1; length; lengths.push(length)) {
    const page = await store.dispatch(actions.fetchUserTimelineDatas(lengths.length ? {} : {operType: 'pull'}));
    length = page.length;
  }
  expect(lengths.length).toBeGreaterThan(3);
  expect(new Set(shown().map(({status}) => status.type)).size).toBe(6);
  const numbers = shown().map(({status}) => status.messageId!);
  expect(numbers).toEqual([...new Set(numbers)].sort((one, other) => other - one));
  for (const {status, feed, source, feedCreator, group} of shown()) {
    expect([feed.id, source.nickname, feedCreator.nickname]).toEqual([
      status.feedId,
      expect.any(String),
      expect.any(String),
    ]);
    if (status.groupId) expect(group.name).toEqual(expect.any(String));
  }
  await store.dispatch(actions.fetchUserTimelineDatas({operType: 'pull'}));
  expect(shown()).toHaveLength(lengths[0]);
});

test('the next page begins behind entries that aren’t shown', async () => {
  await refresh();
  const last = timeline.oldestTimelineEntry(state(), userId)!.messageId!;
  const entry = (messageId: number) => ({id: `gone${messageId}`, feedId: 'gone', messageId});
  const page = {datas: [entry(last - 1), entry(last - 2)], feedList: [], userList: [], groupList: []};
  backend.control.answer({func: 'wexaFetchUserTimelineDatas', answer: page, times: 1});
  await more();
  await more();
  const asked = callsOf(backend, 'wexaFetchUserTimelineDatas').map(({params}) => (params as any).messageId);
  expect(asked).toEqual([undefined, last - 1, last - 3]);
});

test('a refresh with `keepsOlder` keeps older entries, unless the user has unfollowed somebody', async () => {
  const comeBack = () => run(actions.fetchUserTimelineDatas, {operType: 'pull', keepsOlder: true});
  for (const ask of [refresh, more, more]) await ask();
  const all = rows();
  const left = idFromName('沈砚秋');
  await comeBack();
  expect(rows()).toEqual(all);
  expect(all.slice(20).some(({status}) => status.sourceId === left)).toBe(true);
  await run(unfollow, {userId: left});
  await comeBack();
  expect(rows()).toHaveLength(20);
  await more();
  await comeBack();
  expect(rows()).toHaveLength(40);
});

test('a page that arrives after a refresh leaves no gap', async () => {
  for (const ask of [refresh, more, more]) await ask();
  const all = rows();
  await refresh();
  await more();
  const answer = delayResponse(backend, {func: 'wexaFetchUserTimelineDatas'});
  const late = more();
  await refresh();
  await Promise.all([late, answer()]);
  await more();
  expect(rows()).toEqual(all);
});

const ownEntry = () => rows().find(({status}) => status.sourceId === userId && status.type !== 'postFeed')!.status;

/** Fetches an entry that isn't on the first pages of the timeline and has many comments. */
const fetchOtherEntry = async () => {
  const {objectId: statusId} = backend.db.first('Status', ({message}) => message?.startsWith('来玩词语接龙') ?? false)!;
  expect(await run(actions.fetchTimelineDetail, {statusId})).toMatchObject({ok: true, value: {code: 0}});
  return statusId;
};

const comment = (text: string) => ({text, abstract: text, parentType: 'status', atUsers: []});

/** Operations on a timeline entry, and how to tell that each one is done. */
const operations: [
  func: string,
  act: (params: any) => any,
  params: (id: string) => object,
  isDone: (id: string) => boolean,
][] = [
  [
    'wexaLikeTimeline',
    actions.likeTimeline,
    statusId => ({statusId, parentId: statusId, parentType: 'status'}),
    id => timeline.timelineById(state(), id).likeFlag,
  ],
  [
    'wexaPostComment',
    actions.postTimelineComment,
    id => ({parentInfo: {id, type: 'status'}, commentInfo: comment('信箱')}),
    id => timeline.getTimelineComments(state(), id)[0]?.comment.text === '信箱',
  ],
  [
    'wexaDeleteTimeline',
    actions.deleteTimeline,
    statusId => ({statusId}),
    id => !rows().some(({status}) => status.id === id),
  ],
];

test.each(operations)(
  '%s changes the store after it has succeeded, and not before',
  async (func, act, paramsOf, isDone) => {
    await refresh();
    const id = ownEntry().id!;
    const before = state().timeline;
    backend.control.answer({func, error: {code: 403, message: '不行'}, times: 1});
    expect(await run(act, paramsOf(id))).toMatchObject({ok: false, error: {code: 403}});
    jest.spyOn(backend, 'request').mockRejectedValueOnce(new Error('line cut'));
    expect(await run(act, paramsOf(id))).toMatchObject({ok: false});
    expect([state().timeline === before, isDone(id)]).toEqual([true, false]);

    expect(await run(act, paramsOf(id))).toMatchObject({ok: true});
    expect(isDone(id)).toBe(true);
    await refresh();
    expect(isDone(id)).toBe(true);
  },
);

test('a like can be removed', async () => {
  const statusId = await fetchOtherEntry();
  const liked = () => timeline.timelineById(state(), statusId).toObject();
  const {likeCount} = liked();
  await run(actions.likeTimeline, {statusId});
  expect(liked()).toMatchObject({likeFlag: true, likeCount: likeCount + 1});
  await run(actions.unlikeTimeline, {statusId});
  expect(liked()).toMatchObject({likeFlag: false, likeCount});
  await fetchOtherEntry();
  expect(liked()).toMatchObject({likeFlag: false, likeCount});
});

test('deleting a forward lowers the article’s count; a refusal by a response code changes nothing', async () => {
  await refresh();
  const {id: statusId} = ownEntry();
  const forwarded = timeline.timelineById(state(), statusId).feedId!;
  await store.dispatch(fetchFeedContent({feedId: forwarded}));
  const count = () => feedById(state(), forwarded).repostCount;
  const before = count();

  backend.control.answer({func: 'wexaDeleteTimeline', answer: {code: 5, message: '稍后再试'}, times: 1});
  const onSuccess = jest.fn();
  expect(await run(actions.deleteTimeline, {statusId, onSuccess})).toMatchObject({ok: false, error: {code: 5}});
  expect(onSuccess).toHaveBeenCalledWith({code: 5, message: '稍后再试'});
  expect([count(), timeline.timelineById(state(), statusId).id]).toEqual([before, statusId]);

  await run(actions.deleteTimeline, {statusId});
  expect(count()).toBe(before - 1);
  await store.dispatch(fetchFeedContent({feedId: forwarded}));
  expect(count()).toBe(before - 1);
  expect(await run(actions.fetchTimelineDetail, {statusId})).toMatchObject({ok: false, error: {code: 1}});
});

test('an entry can be fetched alone, and its comments and its article’s forwards in pages', async () => {
  const statusId = await fetchOtherEntry();
  const comments = () => timeline.getTimelineComments(state(), statusId);
  const forwards = () => timeline.getFeedRepostRecords(state(), feedId);
  for (const [creator, params, shown] of [
    [actions.fetchTimelineComments, {statusId}, comments],
    [actions.fetchFeedRepostRecords, {feedId}, forwards],
  ] as const) {
    const first: any = await run(creator, {...params, page: 0, pagingMode: 'pageLoad'});
    expect([first.value.length, shown().length]).toEqual([20, 20]);
    await run(creator, {...params, page: 1, pagingMode: 'pullLoad'});
    expect(shown()).toHaveLength(first.value.totalCnt);
    expect(first.value.totalCnt).toBeGreaterThan(20);
  }
  expect(comments()[0]).toMatchObject({
    comment: {text: '信心', parentType: 'status'},
    creator: {id: expect.any(String)},
  });
});

test('one’s own deleted comment leaves the list, another user’s stays in it', async () => {
  const parentInfo = {id: await fetchOtherEntry(), type: 'status'} as const;
  await run(actions.fetchTimelineComments, {statusId: parentInfo.id, pagingMode: 'pageLoad'});
  const comments = () => timeline.getTimelineComments(state(), parentInfo.id);
  const count = () => timeline.timelineById(state(), parentInfo.id).totalCommentCount;
  const [before, {comment: other}] = [count(), comments()[0]];
  await run(actions.postTimelineComment, {parentInfo, commentInfo: comment('心意')});
  const [{comment: own}] = comments();
  expect([own.text, count()]).toEqual(['心意', before + 1]);

  expect((await run(actions.deleteTimelineComment, {commentId: other.id, parentInfo})).ok).toBe(false);
  backend.control.answer({func: 'wexaDeleteComment', answer: {}, times: 1});
  await run(actions.deleteTimelineComment, {commentId: other.id, parentInfo});
  expect(count()).toBe(before + 1);
  await run(actions.deleteTimelineComment, {commentId: own.id, parentInfo});
  expect([comments()[0].comment.id, count()]).toEqual([other.id, before]);
});

test('a user’s own entries are fetched in pages that don’t overlap', async () => {
  const page = (number: number) =>
    run(actions.fetchUserPersonalTimelineDatas, {limit: 4, page: number, pagingMode: number ? 'pullLoad' : 'pageLoad'});
  const {value}: any = await page(0);
  for (let number = 1; number * 4 < value.totalCnt; number += 1) await page(number);
  const ids = timeline.getUserPersonalTimelineDatas(state(), userId).map(({status}) => status.id);
  expect([ids.length, new Set(ids).size]).toEqual([value.totalCnt, value.totalCnt]);
});
