/** @jest-environment node */
import type {Backend} from '@/backend/backend';
import {createTestBackend, signIn} from '@/backend/testBackend.fixture';
import type {ParamsOf} from '@/packages/common/contract';
import {callsOf} from '@/packages/user/actions/startUserStore.fixture';
import {postFeed, postFeedDraft} from './feedPublishing';
import {postLike} from './feedReactions';
import {searchFeedsWithinGroup, searchUserFeedsForContribution} from './feedSearches';

let backend: Backend;

beforeEach(async () => {
  backend = await createTestBackend();
  await signIn(backend, '林小满');
});

const feed = {objectId: 'f1', title: '一', creator: {objectId: 'u1'}};
const picture = `data:image/png;base64,${btoa('picture')}`;
const text = {feedType: 'article', title: '一', images: [picture, 'https://pictures.test/b.png']} as any;

test('publishing uploads the pictures first, and the first one becomes the cover', async () => {
  backend.control.answer({func: 'wexaPostFeed', answer: {feed}});
  const published = await postFeed(text);
  expect(published).toMatchObject({feed: {id: 'f1', creatorId: 'u1'}, point: 0});
  expect(published).not.toHaveProperty('article');
  const sent = () => callsOf(backend, 'wexaPostFeed').map(({params}) => (params as ParamsOf<'wexaPostFeed'>).cover);
  expect(sent()).toEqual([expect.stringMatching(/^http/)]);

  await postFeed({...text, images: undefined});
  expect(sent()[1]).toBe('');
  backend.control.answer({func: 'POST /fileTokens', error: {code: 403, message: '不行'}});
  await expect(postFeed(text)).rejects.toMatchObject({code: 403});
  expect(sent()).toHaveLength(2);
});

test('saving a draft uploads no pictures', async () => {
  backend.control.answer({func: 'wexaPostFeedDraft', answer: {feed}});
  await postFeedDraft(text);
  expect(callsOf(backend, 'wexaPostFeedDraft')[0].params).toMatchObject({cover: picture});
  expect(callsOf(backend, 'POST /fileTokens')).toEqual([]);
});

test.each([
  ['feed', {feed: {id: 'f1', creatorId: 'u1'}}],
  ['review', {review: {id: 'f1', creatorId: 'u1'}}],
  ['comment', {comment: {id: 'f1', creatorId: 'u1'}}],
  ['dailyReport', {}],
] as const)('liking a %s returns %j', async (parentType, expected) => {
  backend.control.answer({func: 'wexaPostLike', answer: {parent: feed}});
  const result = await postLike({parentId: 'f1', parentType});
  expect(result).toMatchObject(expected);
  expect(Object.keys(result)).toEqual(Object.keys(expected));
});

test('search results contain the state of each article in the group, and each author once', async () => {
  const creator = {objectId: 'u1', nickname: '小满'};
  const datas = [{feed, applyStatus: 'approving', creator}];
  backend.control.answer({func: 'wexaSearchUserFeedsForContribution', answer: {datas, totalCnt: 1}});
  const own = await searchUserFeedsForContribution({userId: 'u1', groupId: 'g1', searchKey: ''});
  expect(own).toMatchObject({
    feedList: [{feed: {id: 'f1'}}],
    applyStatusList: [{feedId: 'f1', applyStatus: 'approving'}],
  });

  const statuses = ['s1', 's2'].map(objectId => ({status: {objectId}, feed, creator, metadata: {objectId: 'm1'}}));
  backend.control.answer({func: 'wexaSearchFeedsWithinGroup', answer: {statuses, totalCnt: 2}});
  const found = await searchFeedsWithinGroup({userId: 'u1', searchKey: ''});
  expect(found).toMatchObject({statusIds: ['s1', 's2'], userList: [creator]});
  expect(found.feedList[0]).toMatchObject({status: {id: 's1'}, statusMetadata: {id: 'm1'}});
});
