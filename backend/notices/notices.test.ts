/** @jest-environment node */
import {runCloudFunc} from '@/packages/common/cloud/run';
import type {Backend} from '../backend';
import {idFromName} from '../ids';
import {rewardInvite} from '../people/invites';
import {conversationsOf, findOrCreateChat, messagesIn} from '../realtime/conversations';
import {feedId} from '../seeds/articles';
import {groupId} from '../seeds/groups';
import {createPerson} from '../seeds/people';
import {createTestBackend, noticesOf, refusalCode, signIn} from '../testBackend.fixture';
import {forwardEntriesOf} from '../writing/counts';
import {shownEntries} from '../writing/followTimeline';
import {placeAndNotify} from './contributions';
import {announcements} from './notices';

const SCALE = feedId('外婆的秤');
const AUTHOR = idFromName('林小满');
const at = (nickname: string) => ({id: idFromName(nickname), nickname});

let backend: Backend;

beforeEach(async () => {
  backend = await createTestBackend();
  backend.db.removeAll('Message', {});
});

/** Returns a user's notices since the last call, and checks that each is in the conversation for its type. */
function told(nickname: string) {
  const notices = noticesOf(backend, idFromName(nickname));
  for (const {conversation} of notices) backend.db.removeAll('Message', {conversation: conversation.objectId});
  return notices.map(({conversation, content: {_lctype, _lctext, _lcattrs}}) => {
    const {type, notificationType, attrs} = _lcattrs;
    expect([type, attrs.notifyLink.map(({text}) => text).join('')]).toEqual([conversation.type, _lctext]);
    return {kind: _lctype, notificationType, ...attrs, says: _lctext};
  });
}

const say = async (id: string, type: 'feed' | 'comment', atUsers = [at('唐果')], replyTo?: string) => {
  const commentInfo = {text: '好看', abstract: '好看', parentType: type, atUsers, replyTo};
  return (await runCloudFunc('wexaPostComment', {parentInfo: {id, type}, commentInfo})).comment.objectId;
};

test('an author gets one notice for each reaction of a reader, and none for his own', async () => {
  const article = {feedId: SCALE, title: '外婆的秤'};
  const doer = {userId: idFromName('程野'), nickname: '程野', gender: 1};
  await signIn(backend, '程野');
  for (const _ of ['once', 'again']) {
    await runCloudFunc('wexaPostLike', {parentId: SCALE, parentType: 'feed'});
    await runCloudFunc('wexaAddFeedFav', {feedId: SCALE});
    await runCloudFunc('wexaFollow', {userId: AUTHOR});
  }
  await runCloudFunc('wexaPostDeluxeLike', {feedId: SCALE, gift: 'flower'});
  const comment = await say(SCALE, 'feed');
  expect(told('林小满')).toMatchObject([
    {kind: 6, ...doer, ...article, likeType: 0, parentId: SCALE, says: '程野喜欢你的文章《外婆的秤》'},
    {kind: 8, ...doer, ...article},
    {kind: 14, ...doer, says: '程野关注了你'},
    {kind: 6, ...article, likeType: 1, giftType: 'flower', giftName: '小红花', point: 5},
    {kind: 5, ...doer, ...article, id: comment, parentType: 'feed', parentId: SCALE, content: '好看'},
  ]);
  expect(told('唐果')).toMatchObject([{kind: 5, id: comment, says: '程野提到了你，见《外婆的秤》'}]);

  await signIn(backend, '林小满');
  await runCloudFunc('wexaPostLike', {parentId: SCALE, parentType: 'feed'});
  const reply = await say(comment, 'comment', [], idFromName('程野'));
  expect([told('林小满'), told('程野')]).toMatchObject([[], [{kind: 5, id: reply, parentId: comment}]]);
});

test('a user mentioned in a forward that is also a comment gets one notice', async () => {
  await signIn(backend, '程野');
  const said = {message: '看看这一篇', atUsers: [at('唐果')], groupId: undefined};
  for (const syncToCommentFlag of [true, false]) {
    await runCloudFunc('wexaRepostFeed', {feedId: SCALE, syncToCommentFlag, ...said});
    expect(told('唐果')).toHaveLength(1);
  }
});

test('a reply notifies the right user: an anonymous author, or one of several under a timeline entry or review', async () => {
  const {db} = backend;
  const {objectId: entry} = db.first('Status', {inboxType: 'timeline', source: AUTHOR, content: SCALE})!;
  await signIn(backend, '唐果');
  const answered = (type: 'feed' | 'status' | 'review', id: string, replyTo: string) =>
    runCloudFunc('wexaPostComment', {
      parentInfo: {id, type},
      commentInfo: {text: '好看', abstract: '好看', parentType: type, atUsers: [], replyTo},
    });
  const {objectId: review} = db.first('Review', ({article, parent}) => Boolean(article) && parent === SCALE)!;
  await answered('status', entry, idFromName('程野'));
  await answered('review', review, idFromName('许多多'));
  db.update('Feed', SCALE, {anonymousFlag: true});
  const {creator} = (await runCloudFunc('wexaFetchFeedContentSimple', {feedId: SCALE})).feed;
  await answered('feed', SCALE, creator.objectId);
  const words = (nickname: string) => told(nickname).map(({says}) => says);
  expect(['程野', '许多多', '林小满'].map(words)).toEqual([
    ['唐果评论了你的动态'],
    ['唐果回复了你的点评，见《外婆的秤》'],
    ['唐果评论了你的文章《外婆的秤》'],
  ]);
});

test('an inviter gets a notice for each new user, but only one a day for those with the code of the class', async () => {
  const {db} = backend;
  const newcomer = (nickname: string, code: string) => {
    const {objectId: invited} = createPerson(db, {
      nickname,
      gender: 1,
      days: 0,
      phone: `1371234${code.length}${db.count('_User')}`,
    });
    db.create('Invite', {inviter: AUTHOR, invited, code, status: 'registed'});
    db.update('UserDetail', db.getOrThrow('_User', invited).detail, {school: '纸鹤中学'});
    expect(rewardInvite(db, invited)).toBe(true);
  };
  for (const nickname of ['甲', '乙', '丙']) newcomer(nickname, 'ABCD');
  for (const nickname of ['丁', '戊']) newcomer(nickname, 'ABCDEF');
  const heard = told('林小满').map(({says}) => says);
  expect(heard.sort()).toEqual([
    '你邀请的丁完善了资料，得到100积分和1里程，查看里程',
    '你邀请的戊完善了资料，得到100积分和1里程，查看里程',
    '有同学用班级邀请码注册并完善了资料，每位都会带给你100积分和1里程，查看里程',
  ]);
});

test('nobody gets a notice about an article that he may not see', async () => {
  await signIn(backend, '林小满');
  await say(feedId('被窝里的灯'), 'feed', [at('唐果'), {id: 'nobody', nickname: '无名'}]);
  expect(backend.db.find('Message')).toEqual([]);
});

test('a notice about a reported timeline entry contains its text and its author', async () => {
  await signIn(backend, '唐果');
  const source = idFromName('程野');
  const entry = {content: SCALE, source, owner: source, inboxType: 'timeline', type: 'repostFeed'};
  const insult = (objectId: string, message: string) => backend.db.create('Status', {...entry, objectId, message});
  insult('first', '笨死了');
  insult('second', '丑死了');
  const reason = {feedId: SCALE, type: 'nasty', typeLabel: '其他', reason: ''} as const;
  const ofEntry = {...reason, ratoutType: 'status'} as const;
  for (const statusId of ['first', 'second', 'first'])
    await runCloudFunc('wexaSubmitRatoutApply', {...ofEntry, statusId});
  for (const _ of ['once', 'again']) await runCloudFunc('wexaSubmitRatoutApply', reason);
  const notices = told('裴远山');
  expect(notices.map(({says}) => says)).toEqual([
    '有人举报了程野的动态：笨死了',
    '有人举报了程野的动态：丑死了',
    '有人举报了《外婆的秤》',
  ]);
  expect(notices[0].notifyLink).toContainEqual({text: '动态', jumpType: 'status', jumpId: 'first'});

  await signIn(backend, '裴远山');
  const {ratouts} = await runCloudFunc('wexaFetchFeedRatout', {feedId: SCALE});
  expect(ratouts.filter(({typeLabel}) => typeLabel === '其他')).toHaveLength(1);
  expect(await refusalCode(runCloudFunc('wexaSubmitRatoutApply', {...ofEntry, statusId: 'none'}))).toBe(101);
});

test('the managers of a group get notices about new followers and contributions', async () => {
  const column = groupId('海边来信');
  const followeeInfo = {groupId: column, id: '', groupType: 'interest'} as const;
  const {objectId: id} = backend.db.getOrThrow('_User', idFromName('唐果'));
  await signIn(backend, '唐果');
  await runCloudFunc('wexaFollowGroup', {followerInfo: {id}, followeeInfo});
  const feed = backend.db.find('Feed', {creator: id, privacy: false})[0];
  const ctrbTags = [`interest_${column}_1_海边来信`];
  await runCloudFunc('wexaUpdateFeedTags', {feedId: feed.objectId, ctrbTags});
  expect(told('陆听潮')).toMatchObject([{notificationType: 13}, {notificationType: 5}]);
  const held = conversationsOf(backend.db, idFromName('陆听潮')).filter(({groupId}) => groupId === column);
  const group = {groupType: 'interest', groupId: column, attrs: {groupName: '海边来信'}};
  expect(held).toMatchObject([group, group]);
  expect(held.map(({convType}) => convType).sort()).toEqual([3, 4]);
});

test('members of a class are notified once of a notice or activity, and an author is notified of each group that accepts his article', async () => {
  const [klass, plate, column] = [groupId('初中2班', '纸鹤中学'), groupId('成长习作'), groupId('海边来信')];
  const words = (nickname: string) => told(nickname).map(({says}) => says);
  const sent = {feedType: 'article', postType: 'direct', isDraft: false, isGlobal: false, cover: ''} as const;
  const text = {...sent, title: '明天停课', abstract: '停课', content: '<p>停课</p>', wordCount: 2, tags: []};
  const notice = {...text, category: 'noticeFeed' as const, ctrbTags: [`classSite_${klass}_1_初中2班`]};
  await signIn(backend, '沈砚秋');
  const {feed} = await runCloudFunc('wexaPostFeed', {...notice, operType: 'create'});
  for (const ctrbTags of [[], notice.ctrbTags]) {
    await runCloudFunc('wexaPostFeed', {...notice, ctrbTags, operType: 'update', feedId: feed.objectId});
  }
  const school = backend.db.getOrThrow('Group', groupId('纸鹤中学'));
  placeAndNotify(backend.db, backend.db.getOrThrow('Feed', feed.objectId), school, idFromName('沈砚秋'));
  await runCloudFunc('wexaPostFeed', {...notice, title: '写写雨', category: 'activityFeed', operType: 'create'});
  expect(['唐果', '沈砚秋'].map(words)).toEqual([['初中2班发布了公告《明天停课》', '初中2班发布了活动《写写雨》'], []]);

  await signIn(backend, '唐果');
  const ctrbTags = [`plate_${plate}_1_成长习作`, `interest_${column}_1_海边来信`];
  const own = {...text, title: '窗外', category: '', ctrbTags, operType: 'create'} as const;
  const {objectId: feedId} = (await runCloudFunc('wexaPostFeed', own)).feed;
  await signIn(backend, '站长老周');
  await runCloudFunc('wexaContributeIntoRecommendation', {feedId, groupId: plate, recommendMsg: '好看'});
  const {objectId: statusId} = backend.db.first('Status', {content: feedId, inboxType: 'apply'})!;
  await runCloudFunc('wexaApproveApply', {statusId, operType: 'APPROVE'});
  expect(words('唐果')).toEqual(['成长习作推荐了你的文章《窗外》', '海边来信收录了你的文章《窗外》']);
  const news = {content: feedId, group: column, type: 'contributeAndRepostFeed'};
  const shown = () => shownEntries(backend.db, backend.db.find('Status', news)).length;
  const before = [shown(), forwardEntriesOf(backend.db, feedId).length];
  const ending = {feedId, groupId: column, groupInfo: {groupId: column}, inboxType: 'default'} as const;
  await runCloudFunc('wexaDeleteContributionByFeedId', ending);
  expect([...before, shown()]).toEqual([1, 0, 0]);
});

test('a user who has muted mentions only gets those from users whom he follows', async () => {
  await signIn(backend, '唐果');
  const notifyTypes = ['NOTIFY_TYPE_STATUS' as const];
  await runCloudFunc('wexaSetMuteNotifyType', {notifyTypes});
  await runCloudFunc('wexaSetMuteNotifyType', {notifyTypes});
  expect(await runCloudFunc('wexaFetchMuteNotifyTypes', {})).toEqual({data: notifyTypes});
  await signIn(backend, '程野');
  await say(SCALE, 'feed');
  await signIn(backend, '林小满');
  await say(SCALE, 'feed');
  expect(told('唐果')).toMatchObject([{nickname: '林小满'}]);
  await signIn(backend, '唐果');
  await runCloudFunc('wexaRemoveNotifyTypes', {notifyTypes});
  await signIn(backend, '程野');
  await say(SCALE, 'feed');
  expect(told('唐果')).toMatchObject([{nickname: '程野'}]);
});

test('an announcement reaches everybody, and the backend stores who has seen it', async () => {
  const {db} = backend;
  await signIn(backend, '站长老周');
  const from = idFromName('站长老周');
  const {body} = await runCloudFunc('wexaPostSysBroad', {from, message: {text: '下雪了，看窗外'}});
  await signIn(backend, '唐果');
  const userId = idFromName('唐果');
  const [id] = await runCloudFunc('wexaFetchUserSystemConversation', {clientId: userId, limit: 200});
  expect(messagesIn(db, id).map(({data}) => JSON.parse(data))).toEqual([
    {_lctype: 1, _lctext: '下雪了，看窗外', _lcattrs: {}},
  ]);
  const messageIds = [body.result.msgId, 'unknown'];
  for (const _ of ['once', 'again']) await runCloudFunc('wexaReadBroadCastMessage', {userId, messageIds});
  expect(db.find('ReadBroadcast', {userId})).toMatchObject([{message: body.result.msgId}]);
});

test('a notice for the whole platform needs a permission, and is announced once', async () => {
  const {db} = backend;
  const content = {title: '停电通知', abstract: '', content: '<p>今晚停电。</p>', wordCount: 4, cover: '', tags: []};
  const kind = {feedType: 'article', category: 'noticeFeed', postType: 'direct', isDraft: false} as const;
  const ctrbTags = [`classSite_${groupId('初中2班', '纸鹤中学')}_1_初中2班`];
  const notice = {...content, ...kind, ctrbTags, isGlobal: true} as const;
  const publish = async (more: object = {}) =>
    (await runCloudFunc('wexaPostFeed', {...notice, operType: 'create', ...more})).feed.objectId;
  const announced = () => announcements(db).map(({data}) => JSON.parse(data));

  await signIn(backend, '沈砚秋');
  const ofClass = await publish();
  await runCloudFunc('wexaUpdateFeedTags', {feedId: ofClass, ctrbTags, isGlobal: true});
  expect([db.getOrThrow('Feed', ofClass).isGlobal, announced()]).toEqual([false, []]);

  await signIn(backend, '站长老周');
  await publish({category: 'activityFeed'});
  const hidden = await publish({privacy: true});
  expect(announced()).toEqual([]);
  await runCloudFunc('wexaUpdateFeed', {feedId: hidden, privacy: false, tags: [], ctrbTags, pubTime: 0});
  const told = (jumpId: string) => ({
    _lctype: 1,
    _lctext: '全平台通知：《停电通知》',
    _lcattrs: {
      type: 'NOTIFY_TYPE_ANNOUNCEMENT',
      attrs: {notifyLink: [{text: '全平台通知：'}, {text: '《停电通知》', jumpType: 'feed', jumpId}]},
    },
  });
  expect(announced()).toEqual([told(hidden)]);
  for (const _ of ['once', 'again']) {
    await runCloudFunc('wexaUpdateFeedTags', {feedId: ofClass, ctrbTags, isGlobal: true});
  }
  await publish({operType: 'update', feedId: ofClass});
  expect(announced()).toEqual([told(hidden), told(ofClass)]);

  // a teacher without the permission can't limit the notice to her class again
  await signIn(backend, '沈砚秋');
  await publish({operType: 'update', feedId: ofClass, isGlobal: false});
  expect([db.getOrThrow('Feed', ofClass).isGlobal, announced().length]).toEqual([true, 2]);
});

test('a service desk greets once a day, in its own chat only', async () => {
  await signIn(backend, '唐果');
  const userId = idFromName('唐果');
  const type = 'school';
  const desk = await runCloudFunc('wexaGetMessageServerUserId', {type});
  const {db} = backend;
  const {objectId: convId} = findOrCreateChat(db, [desk.userId, userId]);
  for (const _ of ['once', 'again']) await runCloudFunc('wexaSendNormalMSg', {userId, convId, type});
  expect(messagesIn(db, convId)).toMatchObject([{from: desk.userId, data: expect.stringContaining(desk.nickname)}]);
  const {objectId: other} = findOrCreateChat(db, [idFromName('许多多'), userId]);
  await expect(runCloudFunc('wexaSendNormalMSg', {userId, convId: other, type})).rejects.toMatchObject({code: 403});
});
