/** @jest-environment node */
import {runCloudFunc} from '@/packages/common/cloud/run';
import type {Backend} from '../backend';
import {idOf} from '../ids';
import {feedId} from '../situations/articles';
import {groupId} from '../situations/groups';
import {signIn, testBackend} from '../testBackend';

const SCALE = feedId('外婆的秤');
const AUTHOR = idOf('林小满');
const at = (nickname: string) => ({id: idOf(nickname), nickname});

let backend: Backend;

beforeEach(async () => {
  backend = await testBackend();
  backend.db.removeAll('Notice', {});
});

/** What somebody was told since the last question. */
function told(nickname: string) {
  const {db} = backend;
  const notices = db.find('Notice', {user: idOf(nickname)});
  db.removeAll('Notice', {user: idOf(nickname)});
  return notices.map(({type, attrs}) => ({
    kind: type,
    ...attrs,
    notifyLink: attrs.notifyLink.map(({text}) => text).join(''),
  }));
}

const say = async (id: string, type: 'feed' | 'comment', atUsers = [at('唐果')], replyTo?: string) => {
  const commentInfo = {text: '好看', abstract: '好看', parentType: type, atUsers, replyTo};
  return (await runCloudFunc('wexaPostComment', {parentInfo: {id, type}, commentInfo})).comment.objectId;
};

test('an author hears what readers do, once, and never what he does himself', async () => {
  const article = {feedId: SCALE, title: '外婆的秤'};
  const doer = {userId: idOf('程野'), nickname: '程野', gender: 1};
  await signIn(backend, '程野');
  for (const _ of ['once', 'again']) {
    await runCloudFunc('wexaPostLike', {parentId: SCALE, parentType: 'feed'});
    await runCloudFunc('wexaAddFeedFav', {feedId: SCALE});
    await runCloudFunc('wexaFollow', {userId: AUTHOR});
  }
  await runCloudFunc('wexaPostDeluxeLike', {feedId: SCALE, gift: 'flower'});
  const comment = await say(SCALE, 'feed');
  expect(told('林小满')).toMatchObject([
    {kind: 'LIKE', ...doer, ...article, likeType: 0, parentId: SCALE, notifyLink: '程野喜欢你的文章《外婆的秤》'},
    {kind: 'FAV', ...doer, ...article},
    {kind: 'FOLLOW', ...doer, notifyLink: '程野关注了你'},
    {kind: 'LIKE', ...article, likeType: 1, giftType: 'flower', giftName: '小红花', point: 5},
    {kind: 'COMMENT', ...doer, ...article, id: comment, parentType: 'feed', parentId: SCALE, content: '好看'},
  ]);
  expect(told('唐果')).toMatchObject([{kind: 'STATUS', id: comment, notifyLink: '程野提到了你，见《外婆的秤》'}]);

  await signIn(backend, '林小满');
  await runCloudFunc('wexaPostLike', {parentId: SCALE, parentType: 'feed'});
  const reply = await say(comment, 'comment', [], idOf('程野'));
  expect([told('林小满'), told('程野')]).toMatchObject([[], [{kind: 'COMMENT', id: reply, parentId: comment}]]);
});

test('nobody hears of an article that he may not see', async () => {
  await signIn(backend, '林小满');
  await say(feedId('被窝里的灯'), 'feed', [at('唐果'), {id: 'nobody', nickname: '无名'}]);
  expect(backend.db.find('Notice')).toEqual([]);
});

test('those who run a group hear of its followers and of what is sent in', async () => {
  const column = groupId('海边来信');
  const followeeInfo = {groupId: column, id: '', groupType: 'interest'} as const;
  const {objectId: id} = backend.db.need('_User', idOf('唐果'));
  await signIn(backend, '唐果');
  await runCloudFunc('wexaFollowGroup', {followerInfo: {id}, followeeInfo});
  const feed = backend.db.find('Feed', {creator: id, privacy: false})[0];
  const ctrbTags = [`interest_${column}_1_海边来信`];
  await runCloudFunc('wexaUpdateFeedTags', {feedId: feed.objectId, ctrbTags});
  const users = [idOf('陆听潮')];
  expect(backend.db.find('GroupNotification', {group: column})).toMatchObject([
    {users, notificationType: 13},
    {users, notificationType: 5},
  ]);
});
