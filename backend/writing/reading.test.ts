/** @jest-environment node */
import AV from 'leancloud-storage/core';
import {runCloudFunc} from '@/packages/common/cloud/run';
import type {CommentParentType} from '@/packages/common/contract/feedShapes';
import type {Backend} from '../backend';
import {idFromName} from '../ids';
import {feedId} from '../seeds/articles';
import {groupId} from '../seeds/groups';
import {createTestBackend, noticesOf, refusalCode, signIn} from '../testBackend.fixture';
import {sendRequest} from '../validation/everyFunction.fixture';

let backend: Backend;

beforeEach(async () => {
  backend = await createTestBackend();
});

const SCALE = feedId('外婆的秤');
const PRIVATE = feedId('被窝里的灯');
const ANONYMOUS = feedId('我没有考上，但是我想说说那个夏天');
const REMOVED = feedId('如果星星是一种零钱');
const EMPTIED = feedId('一只不肯出场的气球');

const titles = (feeds: {title: string}[]) => feeds.map(({title}) => title);

test('only its author can open a private article, and an article whose text was deleted has no abstract either', async () => {
  const codes = () =>
    Promise.all(
      [PRIVATE, REMOVED, 'nowhere'].map(id => refusalCode(runCloudFunc('wexaFetchFeedContent', {feedId: id}))),
    );
  expect(await codes()).toEqual([403, 10002, 101]);
  await signIn(backend, '许多多');
  expect(await codes()).toEqual([403, 10002, 101]);
  await signIn(backend, '林小满');
  expect(await codes()).toEqual(['no refusal', 10002, 101]);

  const {feed, currArticle} = await runCloudFunc('wexaFetchFeedContentSimple', {feedId: EMPTIED});
  expect([feed.active, feed.abstract, currArticle.abstract, currArticle.content]).toEqual([2, '', '', '']);
});

test('private homework is only visible to the managers of the class', async () => {
  const classSite = groupId('初中2班', '纸鹤中学');
  backend.db.update('Feed', PRIVATE, {homeworkOwners: [classSite]});
  await signIn(backend, '沈砚秋');
  expect((await runCloudFunc('wexaFetchFeedContent', {feedId: PRIVATE})).feed.privacy).toBe(true);
  const review = {feedId: PRIVATE, feedType: 'article', title: '', postType: 'direct', operType: 'create'} as const;
  const written = {reviewScore: 5, content: '灯很亮', abstract: '灯很亮', atUsers: [], repostFlag: false};
  const {objectId} = (await runCloudFunc('wexaPostReview', {...review, ...written})).review;

  await signIn(backend, '许多多');
  expect(await refusalCode(runCloudFunc('wexaFetchFeedContent', {feedId: PRIVATE}))).toBe(403);
  expect(await refusalCode(runCloudFunc('wexaPostLike', {parentId: objectId, parentType: 'review'}))).toBe(403);
});

test('nobody else can read, write or like comments on a private article, whatever parent type the request names', async () => {
  await signIn(backend, '林小满');
  const commentInfo = {text: '记得关灯', abstract: '记得关灯', parentType: 'feed' as const, atUsers: []};
  const say = (id: string, type: CommentParentType) =>
    runCloudFunc('wexaPostComment', {parentInfo: {id, type}, commentInfo});
  const {objectId} = (await say(PRIVATE, 'feed')).comment;

  await signIn(backend, '许多多');
  const types: CommentParentType[] = ['feed', 'review', 'comment', 'group', 'user', 'dailyReport', 'status'];
  for (const id of [PRIVATE, objectId]) {
    for (const type of types) {
      const parentInfo = {id, type};
      const read = refusalCode(runCloudFunc('wexaFetchCommentsByParent', {parentInfo}));
      expect([type, await read, await refusalCode(say(id, type))]).not.toContain('no refusal');
    }
    const like = runCloudFunc('wexaPostLike', {parentId: id, parentType: id === PRIVATE ? 'feed' : 'comment'});
    expect(await refusalCode(like)).toBe(403);
  }
  const parentInfoList = [{id: PRIVATE, type: 'comment'} as const];
  const {dataList} = await runCloudFunc('wexaBatchedFetchSubComments', {parentInfoList, subCommentCount: 3});
  expect(dataList).toEqual([{parentInfo: {id: PRIVATE}, subComments: []}]);
});

test('the invite code of a class is only returned to its members', async () => {
  const classSite = groupId('初中2班', '纸鹤中学');
  const code = async () => (await runCloudFunc('wexaGetGroupInfo_2', {groupId: classSite})).inviteCode;
  expect(await code()).toBeUndefined();
  await signIn(backend, '程野');
  expect(await code()).toBeUndefined();
  const searchKey = '纸鹤中学';
  expect(JSON.stringify(await runCloudFunc('wexaSearchGroups', {searchKey, subType: 'campus'}))).not.toContain('CR2A');
  await signIn(backend, '唐果');
  expect(await code()).toBe('CR2A');
});

test('other readers don’t find private and anonymous articles in an author’s lists', async () => {
  const listed = async (userId: string) => {
    const {datas, totalCnt} = await runCloudFunc('wexaGetUserArticles', {userId, feedType: 'article'});
    expect(datas).toHaveLength(totalCnt);
    return titles(datas.map(({feed}) => feed));
  };
  expect(await listed(idFromName('林小满'))).toEqual(['给妹妹的说明书', '外婆的秤']);
  expect(await listed(idFromName('阮知夏'))).toEqual(['鲁滨逊的清单', '一本没有结尾的旧书']);
  await signIn(backend, '阮知夏');
  expect(await listed(idFromName('阮知夏'))).toContain('我没有考上，但是我想说说那个夏天');
  expect(await refusalCode(runCloudFunc('wexaGetPrivacyFeeds', {userId: idFromName('林小满')}))).toBe(403);
  await signIn(backend, '林小满');
  expect(titles((await runCloudFunc('wexaGetPrivacyFeeds', {userId: idFromName('林小满')})).datas)).toContain(
    '被窝里的灯',
  );
});

test('no response reveals the author of an anonymous article', async () => {
  const author = idFromName('阮知夏');
  const plate = backend.db.getOrThrow('Group', groupId('成长习作'));
  backend.db.create('FeedLock', {feed: ANONYMOUS, user: author});
  const answers = await Promise.all([
    runCloudFunc('wexaFetchFeedContent', {feedId: ANONYMOUS}),
    runCloudFunc('wexaFetchFeedContentSimple', {feedId: ANONYMOUS}),
    runCloudFunc('wexaFetchFeedHisArticles', {feedId: ANONYMOUS}),
    runCloudFunc('wexaSearchArticles', {searchKey: '没有考上'}),
    runCloudFunc('wexaSearchFeedsWithinGroup', {userId: plate.abstUser, searchKey: '没有考上'}),
    runCloudFunc('wexaFetchBankCategoryFeeds', {category: 'all', searchKey: '没有考上', searchType: 'title'}),
    runCloudFunc('wexaGetFeedLock', {feedId: ANONYMOUS}),
  ]);
  expect(answers[0]).toMatchObject({
    creator: {nickname: '匿名用户'},
    feed: {title: '我没有考上，但是我想说说那个夏天'},
  });
  for (const answer of answers) {
    expect(JSON.stringify(answer)).toContain(idFromName('匿名用户'));
    expect(JSON.stringify(answer)).not.toContain(author);
  }
});

test('anonymous articles stay readable if somebody registers as 匿名用户', async () => {
  const signUp = (username: string) => sendRequest(backend, 'POST /users', {username, password: 'secret1'});
  const answers = [await signUp('匿名用户'), await signUp(idFromName('匿名用户'))];
  const {creator} = await runCloudFunc('wexaFetchFeedContent', {feedId: ANONYMOUS});
  expect(creator).toMatchObject({objectId: idFromName('匿名用户'), nickname: '匿名用户'});
  expect(answers).toMatchObject([{status: 200}, {code: 403}]);
});

/** All objects in a response, at any depth. */
const within = (value: any): any[] =>
  value && typeof value === 'object'
    ? [...(Array.isArray(value) ? [] : [value]), ...Object.values(value).flatMap(within)]
    : [];

test('an article in a response has one complete form: raw with pointers, or a record with ids', async () => {
  const userId = idFromName('林小满');
  const raw = [
    await runCloudFunc('wexaFetchFeedContent', {feedId: SCALE}),
    await runCloudFunc('wexaGetUserFavFeeds', {userId}),
    await runCloudFunc('wexaFetchTagFeeds', {tagName: '童话'}),
    await runCloudFunc('wexaGetUserArticles', {userId}),
  ];
  const records = [
    await runCloudFunc('wexaFetchBankCategoryFeeds', {category: 'all'}),
    await runCloudFunc('wexaFetchFindRankAchvData', {}),
    await runCloudFunc('wexaFetchCampusRankData', {groupId: groupId('纸鹤中学')}),
  ];
  const feedsIn = (answer: object) => within(answer).filter(one => one.feedType);
  const whole = {totalCommentCount: expect.any(Number), score: expect.any(Number), tags: expect.any(Array)};
  for (const answer of raw) {
    expect(feedsIn(answer).length).toBeGreaterThan(0);
    for (const feed of feedsIn(answer)) {
      expect(feed).toMatchObject({...whole, objectId: expect.any(String), creator: {objectId: expect.any(String)}});
      expect(feed).not.toHaveProperty('id');
      expect(feed).not.toHaveProperty('creatorId');
      expect(feed).not.toHaveProperty('favUsers');
    }
  }
  for (const answer of records) {
    expect(feedsIn(answer).length).toBeGreaterThan(0);
    for (const feed of feedsIn(answer)) {
      expect(feed).toMatchObject({...whole, id: expect.any(String), creatorId: expect.any(String)});
      for (const name of ['objectId', 'creator', 'likeUsers', 'articles']) expect(feed).not.toHaveProperty(name);
    }
  }
});

test('an article can be a favourite only once, and the latest favourite is listed first', async () => {
  await signIn(backend, '唐果');
  const userId = idFromName('唐果');
  const moon = feedId('修月亮的人');
  expect(await runCloudFunc('wexaAddFeedFav', {feedId: moon})).toEqual({code: 0, point: 1});
  expect(await runCloudFunc('wexaAddFeedFav', {feedId: moon})).toEqual({code: 0});
  expect(await refusalCode(runCloudFunc('wexaAddFeedFav', {feedId: PRIVATE}))).toBe(403);

  const {favUsers, feed} = await runCloudFunc('wexaFetchFeedContent', {feedId: moon});
  expect([favUsers.includes(userId), feed.favCount]).toEqual([true, 6]);
  const favourites = async () => titles((await runCloudFunc('wexaGetUserFavFeeds', {userId})).feedList);
  expect(await favourites()).toEqual(['修月亮的人', '第十七路公交车', '外婆的秤']);

  backend.control.setObjects('Feed', [{objectId: SCALE, active: 0}]);
  await runCloudFunc('wexaDeleteFeedFav', {feedId: moon});
  expect(await favourites()).toEqual(['第十七路公交车']);
});

test('reading an article for the first time earns a point, ten times a day and never for the author', async () => {
  const read = async (id: string) => (await runCloudFunc('wexaFetchFeedContent', {feedId: id})).point;
  const before = backend.db.getOrThrow('Feed', SCALE).readCount;
  await signIn(backend, '林小满');
  expect(await read(SCALE)).toBeUndefined();
  await signIn(backend, '乔木木');
  expect([await read(SCALE), await read(SCALE)]).toEqual([1, undefined]);
  expect(backend.db.getOrThrow('Feed', SCALE).readCount).toBe(before + 3);
  const others = backend.db
    .find('Feed', {privacy: false, active: 1})
    .filter(({creator}) => creator !== idFromName('乔木木'));
  const points = [];
  for (const {objectId} of others.slice(0, 12)) if (objectId !== SCALE) points.push(await read(objectId));
  expect(points.filter(Boolean)).toHaveLength(9);
});

test('comments that are deleted at once also count for the daily limit of points', async () => {
  await signIn(backend, '程野');
  backend.db.removeAll('Integral', {user: idFromName('程野')});
  const commentInfo = {text: '好', abstract: '好', parentType: 'feed' as const, atUsers: []};
  const points = [];
  for (let time = 0; time < 12; time++) {
    const said = await runCloudFunc('wexaPostComment', {parentInfo: {id: SCALE, type: 'feed'}, commentInfo});
    await runCloudFunc('wexaDeleteComment', {commentId: said.comment.objectId});
    points.push(said.point);
  }
  expect(points.filter(Boolean)).toHaveLength(10);
});

test('a gift costs points and raises the article’s `likeDegree`', async () => {
  const sender = await signIn(backend, '许多多');
  const give = (gift: 'heart' | 'flower', id = SCALE) => runCloudFunc('wexaPostDeluxeLike', {feedId: id, gift});
  backend.db.removeAll('Integral', {user: sender.id!});
  expect(await refusalCode(give('heart'))).toBe(10011);
  backend.db.create('Integral', {type: 'income', action: 'test', desc: '', point: 6, user: sender.id!});
  expect(await refusalCode(give('heart', feedId('第十七路公交车')))).toBe(10012);
  expect(await give('flower')).toMatchObject({cosumePoint: -5, userCount: 3, giftCountDetail: {flower: 2, heart: 1}});
  expect(await refusalCode(give('flower'))).toBe(10011);
  expect((await runCloudFunc('wexaFetchFeedContent', {feedId: SCALE})).feed.likeDegree).toBe(61);
});

test('a deleted article accepts neither gifts nor tips', async () => {
  await signIn(backend, '许多多');
  const message = '此文章已被删除';
  const count = () => [backend.db.count('LikeDetail'), backend.db.count('Reward'), backend.db.count('Charge')];
  const before = count();
  for (const id of [EMPTIED, REMOVED]) {
    const gift = runCloudFunc('wexaPostDeluxeLike', {feedId: id, gift: 'heart'});
    await expect(gift).rejects.toMatchObject({code: 10002, rawMessage: message});
    for (const channel of ['balance', 'wx'] as const) {
      const tip = {feedId: id, subject: '', body: '', amount: 100, channel, goodsType: 'reward'} as const;
      expect(await runCloudFunc('wexaCreatePayChargeInfo', tip)).toEqual({code: 30001, message});
    }
  }
  expect(count()).toEqual(before);
});

test('a reply to a reply is stored under the first comment, and counts for the article', async () => {
  await signIn(backend, '程野');
  const say = async (id: string, type: 'feed' | 'comment', text = '好看') => {
    const commentInfo = {text, abstract: text, parentType: type, atUsers: []};
    return (await runCloudFunc('wexaPostComment', {parentInfo: {id, type}, commentInfo})).comment;
  };
  const countsNow = async () => {
    const {feed} = await runCloudFunc('wexaFetchFeedContentSimple', {feedId: SCALE});
    return [feed.directCommentCount, feed.commentCount];
  };
  const [direct, all] = await countsNow();
  const first = await say(SCALE, 'feed');
  const reply = await say(first.objectId, 'comment');
  const below = await say(reply.objectId, 'comment', '同意');
  expect(below.parent).toEqual({objectId: first.objectId});
  expect(await countsNow()).toEqual([direct + 1, all + 3]);

  const {comments, userList} = await runCloudFunc('wexaFetchCommentsByParent', {parentInfo: {id: SCALE, type: 'feed'}});
  expect(comments[0]).toMatchObject({objectId: first.objectId, commentCount: 2});
  expect(userList[0].nickname).toBe('程野');

  await signIn(backend, '许多多');
  expect(await refusalCode(runCloudFunc('wexaDeleteComment', {commentId: first.objectId}))).toBe(403);
  await signIn(backend, '程野');
  await runCloudFunc('wexaDeleteComment', {commentId: first.objectId});
  expect(await countsNow()).toEqual([direct, all]);
});

test('abstracts and labels that are too long are cut', async () => {
  const long = '长'.repeat(5000);
  const short = `${'长'.repeat(100)}...`;
  const admin = '裴远山';
  await signIn(backend, '程野');
  const commentInfo = {text: '好看', abstract: long, parentType: 'feed' as const, atUsers: []};
  const {comment} = await runCloudFunc('wexaPostComment', {parentInfo: {id: SCALE, type: 'feed'}, commentInfo});
  expect(comment.abstract).toBe(short);
  await runCloudFunc('wexaSubmitRatoutApply', {feedId: SCALE, type: 'ad', typeLabel: long, reason: ''} as any);
  expect(backend.db.first('Ratout', {feed: SCALE, creator: idFromName('程野')})).toMatchObject({typeLabel: short});
  expect(noticesOf(backend, idFromName(admin)).at(-1)!.content._lcattrs.attrs.typeLabel).toBe(short);
});

test('a user follows a column only once; its managers can remove followers, but not add any', async () => {
  const column = groupId('海边来信');
  const {objectId, abstUser} = backend.db.getOrThrow('Group', column);
  const followeeInfo = {groupId: objectId, id: abstUser, groupType: 'interest'} as const;
  const me = await signIn(backend, '唐果');
  const followerInfo = {id: me.id!};
  await runCloudFunc('wexaFollowGroup', {followerInfo, followeeInfo});
  await runCloudFunc('wexaFollowGroupByGroupId', {groupId: column, followerList: []});
  expect(await runCloudFunc('wexaGetGroupInfo_2', {groupId: column})).toMatchObject({followerCount: 6, memberCnt: 7});
  const followed = () => runCloudFunc('wexaFetchFollowedGroupsByType', {userId: me.id!, groupType: 'interest'});
  expect((await followed())[0]).toMatchObject({name: '海边来信', creator: {nickname: '陆听潮'}});

  const other = {followerInfo: {id: idFromName('林小满')}, followeeInfo};
  expect(await refusalCode(runCloudFunc('wexaUnfollowGroup', other))).toBe(403);
  await signIn(backend, '陆听潮');
  await runCloudFunc('wexaUnfollowGroup', other);
  const followerList = [other.followerInfo];
  expect(await refusalCode(runCloudFunc('wexaFollowGroupByGroupId', {groupId: column, followerList}))).toBe(403);
  expect(await runCloudFunc('wexaUnfollowGroup', {followerInfo: {id: idFromName('陆听潮')}, followeeInfo})).toEqual({
    isAdmin: true,
  });
  await AV.User.logOut();
  expect(await runCloudFunc('wexaGetGroupInfo_2', {groupId: column})).toMatchObject({followerCount: 5, memberCnt: 6});
  expect(await refusalCode(runCloudFunc('wexaGetGroupInfo_2', {groupId: 'nowhere'}))).toBe(2);
});
