import {act} from '@testing-library/react-native';
import type {ComponentType} from 'react';
import {idFromName} from '@/backend/ids';
import {feedId} from '@/backend/seeds/articles';
import {groupId as groupOf} from '@/backend/seeds/groups';
import {action} from '@/packages/common/actions';
import {fetchUserPermissions} from '@/packages/user/actions/users';
import {fetchFeedContentSimple} from '../actions/feedReading';
import {startContent} from '../actions/startContent.fixture';
import {ContentFlowContainer} from './ContentFlowContainer';
import {FeedBankContainer} from './FeedBankContainer';
import {FeedRepostContainer} from './FeedRepostContainer';
import {FolloweeStatusContainer} from './FolloweeStatusContainer';
import {mount} from './mounting.fixture';
import {RankListContainer} from './RankListContainer';
import {RecommendListContainer} from './RecommendListContainer';
import {StatDataListContainer} from './StatDataListContainer';
import {SysBroadListContainer} from './SysBroadListContainer';
import {TimelineCommentsContainer} from './TimelineCommentsContainer';
import {TimelineContainer} from './TimelineContainer';

type Started = Awaited<ReturnType<typeof startContent>>;

async function show(Shown: ComponentType<any>, own: object = {}, nickname = '林小满', started?: Started) {
  const {backend, store} = started ?? (await startContent(nickname));
  const page = mount(store, Shown, own);
  const rows = (): any[] => [...page.viewProps().datas];
  return {backend, store, ...page, rows};
}

const school = groupOf('纸鹤中学');
const ranks = ['daily', 'weekly', 'monthly', 'All'].flatMap(period =>
  ['rankByStarCount', 'rankByCommentCount', 'rankByReadCount', 'rankByLikeDegree', 'rankByFavCount'].map(
    (rule): [ComponentType<any>, object] => [RankListContainer, {type: 'RANK_ARTICLE', rule, period}],
  ),
);

test.each<[ComponentType<any>, object]>([
  ...ranks,
  [RankListContainer, {type: 'RANK_ARTICLE', rule: 'rankByReadCount', period: 'All', category: 'Teacher'}],
  [RankListContainer, {type: 'RANK_GROUP_ARTICLE', rule: 'rankByReadCount', period: 'All', groupId: school}],
  [RankListContainer, {type: 'RANK_USER', rule: 'rankByArticleCount'}],
  [RankListContainer, {type: 'RANK_REVIEW', rule: 'rankByLikeCount', period: 'monthly'}],
  [RankListContainer, {type: 'RANK_COMMENT', rule: 'rankByLikeCount', period: 'monthly'}],
  [RankListContainer, {type: 'RANK_GROUP', rule: 'articleCnt'}],
  [RecommendListContainer, {type: 'GROUP_RECOMMENDATION', groupId: school}],
  [ContentFlowContainer, {type: 'ORIGINAL'}],
  [ContentFlowContainer, {type: 'LAST_UPDATED_FEED', category: 'SeniorHigh'}],
  [ContentFlowContainer, {type: 'TAG_FEED', tagName: '诗歌'}],
  [ContentFlowContainer, {type: 'GROUP_ORIGINAL', groupId: school}],
  [ContentFlowContainer, {type: 'GROUP_LAST_PUBLISHED_FEED', groupId: groupOf('海边来信')}],
  [FeedBankContainer, {category: 'all', searchKey: ''}],
  [FeedRepostContainer, {feedId: feedId('外婆的秤')}],
])(
  '%p %p loads page by page, starts again when refreshed, and keeps its rows when a page fails',
  async (Shown, own) => {
    const started = await startContent('林小满');
    // forwards are shown only if their article is in the store
    await started.store.dispatch(fetchFeedContentSimple({feedId: feedId('外婆的秤')}));
    const {backend, load, rows} = await show(Shown, own, undefined, started);
    const begin = () => load({page: 0, pagingMode: 'pageLoad', limit: 2, feedId: feedId('外婆的秤')});
    const {ok, value} = await begin();
    const first = rows();
    expect([ok, first.length]).toEqual([true, Math.min(2, value.totalCnt)]);
    expect(first.length).toBeGreaterThan(0);
    const next = {page: 1, pagingMode: 'pullLoad', limit: 2, feedId: feedId('外婆的秤')};
    const request = jest.spyOn(backend, 'request').mockRejectedValueOnce(new Error('connection lost'));
    expect((await load(next)).ok).toBe(false);
    request.mockRestore();
    expect(rows()).toEqual(first);
    await load(next);
    expect(rows()).toHaveLength(Math.min(4, value.totalCnt));
    expect(rows().slice(0, 2)).toEqual(first);
    await begin();
    expect(rows()).toEqual(first);
  },
);

test.each([
  [RankListContainer, {type: 'RANK_ARTICLE', rule: 'rankByReadCount', period: 'All'}],
  [RecommendListContainer, {type: 'GROUP_RECOMMENDATION', groupId: school}],
  [ContentFlowContainer, {type: 'ORIGINAL'}],
] as [ComponentType<any>, object][])('the test data fill more than one page of %p %p', async (Shown, own) => {
  const {load} = await show(Shown, own);
  const {value} = await load({page: 0});
  expect(value.totalCnt).toBeGreaterThan(value.length);
});

test('pinned articles are listed once, at the top, in apps, and separately on the website', async () => {
  const flow = {type: 'GROUP_ORIGINAL', groupId: groupOf('成长习作'), needMergeStickDatas: true};
  const phone = await show(ContentFlowContainer, {...flow, platform: 'android'});
  await phone.load();
  const {length} = phone.rows();
  await act(() => phone.viewProps().fetchGroupStickFeeds(flow));
  const shown = phone.rows().map(({feed, isSticked}) => [feed.title, isSticked]);
  expect(shown.slice(0, 3)).toEqual([
    ['外婆的秤', true],
    ['第十七路公交车', true],
    [expect.any(String), undefined],
  ]);
  expect(shown).toHaveLength(length);

  const browser = await show(ContentFlowContainer, {...flow, platform: 'web'});
  await browser.load();
  await act(() => browser.viewProps().fetchGroupStickFeeds(flow));
  expect([browser.viewProps().stickDatas.length, browser.rows().length]).toEqual([2, length]);
});

test('a list of a group contains the user’s roles there', async () => {
  const list = {type: 'GROUP_RECOMMENDATION', groupId: school};
  const {viewProps} = await show(RecommendListContainer, list);
  expect(viewProps()).toMatchObject({activeUserId: idFromName('林小满'), isGroupAdmin: false, isSysAdmin: false});
  const admin = await show(RecommendListContainer, {...list, isGroupAdmin: true});
  expect(admin.viewProps().isGroupAdmin).toBe(true);
});

test('a ranking of classes contains the classes', async () => {
  const ranking = {groupType: 'classSite', statType: 'liveness', period: 'monthly'};
  const {load, rows, viewProps} = await show(StatDataListContainer, ranking);
  const {value} = await load({page: 0});
  expect([rows().length, viewProps().totalCnt]).toEqual([value.length, value.totalCnt]);
  expect(rows()[0]).toMatchObject({rankValue: expect.any(Number), group: {subType: 'classSite'}});
});

const DAY = 24 * 3600_000;
const daysAgo = (days: number) => new Date(Date.now() - days * DAY).toISOString();

/** The newest entry is one day old, each further entry one minute older. */
test.each([
  ['hidden before the timeline is loaded', 10, 3, false, -1],
  ['below a few new entries', 10, 3, true, 10],
  ['hidden below more than a page of new entries', 25, 3, true, -1],
  ['above the older entries', 25, 0, true, 0],
])('the marker of the last login is %s', async (_name, count, loginDaysAgo, isFetched, expected) => {
  const {store, rows} = await show(TimelineContainer);
  const userId = idFromName('林小满');
  const feedList = [{id: 'f1', title: '一'}];
  const datas = Array.from({length: count}, (_, n) => ({id: `t${n}`, feedId: 'f1', createdAt: daysAgo(1 + n / 1440)}));
  const detail = {id: idFromName('detail:林小满'), userId, loginInfo: {time: daysAgo(loginDaysAgo)}};
  await act(async () => {
    store.dispatch(action('UPDATE_USERS', {userList: [{userDetail: detail}]} as any));
    store.dispatch(action('ADD_FEED_INFOS', {feedList}));
    if (isFetched) store.dispatch(action('ADD_USER_TIMELINE_DATAS', {userId, datas}));
  });
  expect(rows().findIndex(({type}) => type === 'userStory')).toBe(expected);
});

test('the timeline containers provide the entries of one user, a single entry, and its comments', async () => {
  const personal = await show(TimelineContainer, {fetchType: 'personal', userId: idFromName('许多多')}, '裴远山');
  await personal.load({page: 0, pagingMode: 'pageLoad'});
  await personal.dispatch(fetchUserPermissions({userId: idFromName('裴远山')}));
  expect(new Set(personal.rows().map(({source}) => source.nickname))).toEqual(new Set(['许多多']));
  expect(personal.viewProps().haveDeleteStatusPermission).toBe(true);

  const {id: statusId} = personal.rows()[0].status;
  const detail = await show(TimelineContainer, {fetchType: 'detail', statusId}, undefined, personal);
  expect(await detail.load()).toMatchObject({ok: true, value: {code: 0}});
  expect(detail.viewProps().data).toMatchObject({status: {id: statusId}, source: {nickname: '许多多'}});
  const comments = await show(TimelineCommentsContainer, {statusId}, undefined, personal);
  expect(await comments.load({statusId, limit: 50})).toMatchObject({ok: true});
  expect(comments.rows()).toHaveLength(detail.viewProps().data.status.commentCount);
  expect(comments.viewProps().haveDeleteCommentPerm).toBe(true);
});

test('the articles of followed users include columns unless only users are requested', async () => {
  const kinds = async (own: object, params = {}) => {
    const {load, rows} = await show(FolloweeStatusContainer, own);
    await load({count: 50, ...params});
    return new Set(rows().map(({type}) => type)).size;
  };
  expect([await kinds({}), await kinds({fetchType: 'onlyUser'}), await kinds({}, {fetchType: 'onlyUser'})]).toEqual([
    2, 1, 1,
  ]);
});

test('only administrators of the platform can post and delete messages to all users', async () => {
  const {backend, viewProps, run} = await show(SysBroadListContainer, {}, '站长老周');
  const texts = () => viewProps().msgList.map(({msg}: any) => msg.msgContent);
  await run('fetchSysBroadList');
  const before = texts();
  expect([before.length, before[0]]).toEqual([5, expect.stringContaining('期中考试周')]);

  const content = '明天停课半天，去看云。';
  backend.control.answer({func: 'wexaPostSysBroad', error: {code: 403, message: '不行'}, times: 1});
  expect(await run('postSysBroad', {content})).toMatchObject({ok: false});
  expect(texts()).toEqual(before);
  expect(await run('postSysBroad', {content})).toMatchObject({ok: true});
  expect(texts()).toEqual([content, ...before]);
  const [{msg, userInfo}] = viewProps().msgList;
  expect(userInfo.nickname).toBe('站长老周');

  backend.control.answer({func: 'wexaDelSysBroad', error: {code: 403, message: '不行'}, times: 1});
  expect(await run('delSysBroad', {msgId: msg.msgId})).toMatchObject({ok: false});
  expect(texts()).toHaveLength(6);
  await run('delSysBroad', {msgId: msg.msgId});
  expect(texts()).toEqual(before);

  const student = await show(SysBroadListContainer);
  expect(await student.run('postSysBroad', {content})).toMatchObject({ok: false, error: {code: 403}});
});
