/** @jest-environment node */
import type {Backend} from '@/backend/backend';
import {placementsOf} from '@/backend/groups/placements';
import {idFromName} from '@/backend/ids';
import {openSession} from '@/backend/people/sessions';
import {feedId as feedOf} from '@/backend/seeds/articles';
import {groupId as groupOf} from '@/backend/seeds/groups';
import {delayResponse, settle} from '@/backend/testBackend.fixture';
import {action} from '@/packages/common/actions';
import {bindActionCreator} from '@/packages/common/Container';
import {runCloudFunc} from '@/packages/common/cloud/run';
import {outcome} from '@/packages/common/outcome';
import {loginWithSessionToken} from '@/packages/user/actions/session';
import type {TestStore} from '@/packages/user/actions/startUserStore.fixture';
import {corpusInfoById} from '../model/corpus/selectors';
import {feedById} from '../model/feed/lookups';
import {
  getGroupById,
  getGroupContributeApplies,
  getGroupFeedApplyStatus,
  getRecGroupIdsByInbox,
  getRecGroupStatusByInbox,
  getUserApprovingCount,
  getUserProcesses,
} from '../model/group/selectors';
import {getRecommendDatas} from '../model/lists/contentList/selectors';
import {getFeedRatouts} from '../model/lists/feedList/selectors';
import {Corpus} from '../model/records/corpus';
import * as ContentActions from '.';
import {startContent} from './startContent.fixture';

let backend: Backend;
let store: TestStore;
const state = () => store.getState();

const article = {feedId: feedOf('外婆的秤')};
const diary = {feedId: feedOf('被窝里的灯')};
const ownClass = {groupId: groupOf('初中2班', '纸鹤中学')};

const signIn = (nickname: string) =>
  store.dispatch(loginWithSessionToken({token: openSession(backend.db, idFromName(nickname))}));

const load = (groupId: string) => store.dispatch(ContentActions.fetchGroupsByIdList({groupIds: [groupId]}));
const open = (feed: {feedId: string}) => store.dispatch(ContentActions.fetchFeedContentSimple(feed));

/** The slices that content pages render. */
const shown = () => {
  const {feed, group, corpus, contentList, feedList} = state();
  return [feed, group, corpus, contentList, feedList];
};

/**
 * Expects that a change fails on a refusal, an error code in the response and a network error, that the store then
 * stays as it was, and that the next try succeeds.
 */
async function change<P extends object>(func: string, create: (params: any) => any, params: P) {
  const run = bindActionCreator(create, store.dispatch) as (given: any) => any;
  const before = shown();
  const fail = async () => {
    expect(await outcome(run, params)).toMatchObject({ok: false});
    shown().forEach((slice, index) => void expect(slice).toBe(before[index]));
  };
  backend.control.answer({func, error: {code: 403, message: '不行'}, times: 1});
  await fail();
  backend.control.answer({func, answer: {code: 7, msg: '不行'}, times: 1});
  await fail();
  const network = jest.spyOn(backend, 'request').mockRejectedValue(new TypeError('Network request failed'));
  await fail();
  network.mockRestore();
  expect(await outcome(run, params)).toMatchObject({ok: true});
}

/** Expects that the tags, groups and counts that the store has computed equal those of the backend. */
async function expectAgreed({feedId}: {feedId: string}, groupId: string) {
  const own = () => {
    const {ctrbTags, postedGroups, homeworkOwners, subCategory} = feedById(state(), feedId);
    const lists = [ctrbTags, postedGroups, homeworkOwners].map(list => [...list].sort());
    return {lists, subCategory, articleCnt: getGroupById(state(), groupId).articleCnt};
  };
  const before = own();
  await open({feedId});
  await load(groupId);
  expect(before).toEqual(own());
}

test('an article is submitted to a column, rejected, reopened and approved', async () => {
  ({backend, store} = await startContent('林小满'));
  const groupId = groupOf('海边来信');
  await open(article);
  const direct = {...article, feedType: 'article', currentUserId: idFromName('林小满'), groups: [{groupId}]};
  const refused = await outcome(
    bindActionCreator(ContentActions.contributeArticleIntoGroups, store.dispatch),
    direct as any,
  );
  expect(refused).toMatchObject({ok: false, error: {code: 10901}});
  const onFailed = jest.fn();
  const contributing = ContentActions.contributeArticleIntoGroups({...direct, onFailed} as any);
  await expect(store.dispatch(contributing)).rejects.toMatchObject({code: 10901});
  await store.dispatch(ContentActions.submitApply({applyType: 'joinGroup', groupId: 'nowhere', onFailed}));
  expect(onFailed.mock.calls).toMatchObject([[{code: 1, error: {code: 10901}}], [{code: 1, error: {code: 2}}]]);

  await change('wexaSubmitApply', ContentActions.submitApply, {applyType: 'contribute', groupId, ...article});
  expect(getGroupFeedApplyStatus(state(), groupId, article.feedId)).toBe('approving');

  await signIn('陆听潮');
  await store.dispatch(ContentActions.fetchUserApprovingCount());
  const queue = async (applyStatus: 'approving' | 'rejected' | 'approved') => {
    await store.dispatch(ContentActions.fetchContributeApplies({groupId, applyStatus, pagingMode: 'pageLoad'}));
    return getGroupContributeApplies(state(), {groupId, applyStatus});
  };
  const waiting = () => getGroupContributeApplies(state(), {groupId, applyStatus: 'approving'}).length;
  const [request] = await queue('approving');
  expect(request).toMatchObject({feed: {id: article.feedId}, contributor: {nickname: '林小满'}});
  const asked = {statusId: request.status.id!, groupId, ...article};
  const openBefore = getUserApprovingCount(state());

  const rejection = {...asked, operType: 'REJECT', remark: '再改一改'};
  await change('wexaApproveApply', ContentActions.approveApply, rejection);
  expect([waiting(), getUserApprovingCount(state())]).toEqual([0, openBefore - 1]);
  expect(getGroupFeedApplyStatus(state(), groupId, article.feedId)).toBe('rejected');
  expect((await queue('rejected'))[0]).toMatchObject({
    metadata: {applyRemark: '再改一改'},
    approver: {nickname: '陆听潮'},
  });

  await change('wexaRevokeReject', ContentActions.revokeReject, {statusId: asked.statusId, groupId});
  expect([waiting(), (await queue('rejected')).length]).toEqual([1, 0]);
  await change('wexaApproveApply', ContentActions.approveApply, {...asked, operType: 'APPROVE'});
  expect([waiting(), (await queue('approved')).length]).toEqual([0, 1]);
  expect(placementsOf(backend.db, article.feedId).map(({group}) => group)).toContain(groupId);
  const decide = (operType: 'APPROVE' | 'REJECT') =>
    outcome(bindActionCreator(ContentActions.approveApply, store.dispatch), {...asked, operType});
  // as if the first response had been lost
  expect((await decide('APPROVE')).ok).toBe(true);
  // as if another manager had decided otherwise
  expect(await decide('REJECT')).toMatchObject({error: {code: 1}});
});

test('an article can be added to one’s own column, recommended there and removed', async () => {
  ({backend, store} = await startContent('林小满'));
  const groupId = groupOf('抽屉里的小诗');
  await load(groupId);
  await open(article);
  const {abstUser} = getGroupById(state(), groupId);
  const currentUserId = idFromName('林小满');
  const groups = [{groupId, groupUserId: abstUser}];
  await change('wexaWrapContributeIntoGroups', ContentActions.contributeArticleIntoGroups, {
    ...article,
    feedType: 'article',
    currentUserId,
    groups,
  });
  expect(getGroupFeedApplyStatus(state(), groupId, article.feedId)).toBe('approved');
  await expectAgreed(article, groupId);

  const place = {...article, groupId};
  const check = () => store.dispatch(ContentActions.checkFeedIsRecommendedIntoGroup(place));
  const recommended = () => [...getRecommendDatas(state(), {type: 'GROUP_RECOMMENDATION', groupId})];
  const messages = () => recommended().map(({metadata}) => metadata?.recommendMsg);
  expect(await check()).toMatchObject({code: 0});
  await store.dispatch(ContentActions.fetchUserSocialStatuses({userId: abstUser, isReceiver: true}));
  await change('wexaContributeIntoRecommendation', ContentActions.contributionIntoRecommendation, {
    ...place,
    abstUser,
    recommendMsg: '读完想外婆',
    group: {},
  });
  expect([await check(), messages()]).toEqual([{code: 1, msg: expect.any(String)}, ['读完想外婆']]);
  const [{metadataId}] = recommended();
  const edited = {...place, type: 'update', metadataId, recommendMsg: '值得再读'};
  await change('wexaUpdateOrDeleteRecommendMsg', ContentActions.contributionIntoRecommendation, edited);
  expect(messages()).toEqual(['值得再读']);

  const ending = {...place, inboxType: 'groupRecommendation', metadataId};
  await change('wexaDeleteContributionByFeedId', ContentActions.deleteContributionByFeedId, ending);
  expect(messages()).toEqual([]);
  await expectAgreed(article, groupId);
  await change('wexaDeleteContributionByFeedId', ContentActions.deleteContributionByFeedId, place);
  expect(feedById(state(), article.feedId).postedGroups.includes(groupId)).toBe(false);
  await expectAgreed(article, groupId);
});

test('several contributions can be removed from a group at once, or only their recommendations', async () => {
  ({backend, store} = await startContent('沈砚秋'));
  const groupId = groupOf('批改本的边角');
  await load(groupId);
  const {abstUser: userId = ''} = getGroupById(state(), groupId);
  const statusesIn = (inboxType: string) =>
    backend.db
      .find('Status', {owner: userId, inboxType})
      .slice(0, 2)
      .map(({objectId, content}) => ({statusId: objectId, feedId: content}));
  for (const inboxType of ['groupRecommendation', 'default']) {
    const statuses = statusesIn(inboxType);
    await Promise.all(statuses.map(open));
    await change('wexaDeleteContributions', ContentActions.deleteContributions, {
      groupId,
      userId,
      inboxType,
      statuses,
      isReceiver: true,
    });
    expect(
      backend.db.getAll(
        'Status',
        statuses.map(({statusId}) => statusId),
      ),
    ).toEqual([]);
    await expectAgreed(statuses[0], groupId);
  }
});

test('homework can be handed in to a class and several of its sets at once', async () => {
  ({backend, store} = await startContent('林小满'));
  await load(ownClass.groupId);
  const corpora = ['雨天_专用', '人物速写'].map(name =>
    backend.db.create('Corpus', {group: ownClass.groupId, name, desc: '', inbox: `corpus-${name}`, active: 1}),
  );
  const infos = corpora.map(({objectId, name}) => Corpus.parseAsPureObject({objectId, name} as object));
  store.dispatch(action('ADD_CORPUS_INFOS', {corpusList: infos}));
  for (const feed of [diary, article]) {
    await open(feed);
    const handed = {...feed, ...ownClass};
    await change('wexaSubmitHomeworkToClassSite', ContentActions.submitHomeworkToClassSite, handed);
    const [first, ...others] = corpora.map(({objectId}) => ({...handed, corpus: {corpusId: objectId}}));
    await change('wexaSubmitHomeworkToCorpus', ContentActions.submitHomeworkToCorpus, first);
    await Promise.all([first, ...others].map(given => store.dispatch(ContentActions.submitHomeworkToCorpus(given))));
    expect(feedById(state(), feed.feedId).ctrbTags.filter(tag => tag.startsWith('corpus'))).toHaveLength(2);
    await expectAgreed(feed, ownClass.groupId);
  }
  for (const {objectId} of corpora) {
    expect(corpusInfoById(state(), objectId)).toMatchObject({articleCnt: 2, contributorCnt: 1});
  }
  expect(await runCloudFunc('wexaFetchFeedContentSimple', diary)).toMatchObject({feed: {privacy: true}});

  const [{objectId: corpusId, inbox: inboxType}] = corpora;
  const {objectId: statusId} = backend.db.first('Status', {content: article.feedId, inboxType})!;
  const taken = {...article, corpusId, corpusType: 'topic', statusId};
  await store.dispatch(ContentActions.deleteContributionFromCorpusByFeedId(taken));
  expect(corpusInfoById(state(), corpusId)).toMatchObject({articleCnt: 1});
  await expectAgreed(article, ownClass.groupId);
});

test('a plate can recommend a column and withdraw the recommendation', async () => {
  ({backend, store} = await startContent('沈砚秋'));
  const groupId = groupOf('成长习作');
  const column = groupOf('厨房里的语文');
  for (const id of [groupId, column]) await load(id);
  const {abstUser = ''} = getGroupById(state(), groupId);
  const listed = () => getRecGroupIdsByInbox(state(), 'interest', abstUser, 'recommendGroups');
  const fetched = {userId: abstUser, inboxType: 'recommendGroups', groupType: 'interest'} as const;
  const before = await store.dispatch(ContentActions.fetchRecGroupStatus(fetched));
  expect(before).toMatchObject({length: listed().length, totalCnt: listed().length});
  const chosen = {groupId, abstUser, recGroupInfo: {groupId: column, groupType: 'interest'}};
  await change('wexaRecommendGroupIntoThisGroup', ContentActions.recGroupIntoThisGroup, chosen);
  expect(listed()).toContain(column);
  // a recommended group that no longer exists disappears from the plate's list
  const gone = listed().find(id => id !== column)!;
  backend.control.answer({func: 'wexaGetGroupInfo_2', error: {code: 2, message: 'gone'}, times: 1});
  await store.dispatch(ContentActions.fetchGroupDetail({groupId: gone}));
  const rows = getRecGroupStatusByInbox(state(), 'interest', abstUser, 'recommendGroups').map(({id}) => id);
  expect(rows).toEqual(listed().filter(id => id !== gone));
  await change('wexaUnrecGroupByGroupId', ContentActions.unrecGroupByGroupId, {groupId, recGroupId: column});
  expect(listed()).not.toContain(column);
});

test('a request to join a class is sent and approved', async () => {
  ({backend, store} = await startContent('顾北辰'));
  const groupId = groupOf('高中1班', '纸鹤中学');
  const status = () => store.dispatch(ContentActions.fetchApplyStatus({groupId}));
  expect(await status()).toBe('');
  await change('wexaSubmitApply', ContentActions.submitApply, {applyType: 'joinGroup', groupId});
  expect(await status()).toBe('approving');

  await signIn('裴远山');
  await load(groupId);
  const {abstUser: userId = ''} = getGroupById(state(), groupId);
  const list = {userId, groupId, processType: 'applyJoinGroup'} as const;
  expect(await store.dispatch(ContentActions.fetchUserProcessList(list))).toEqual({length: 1, totalCnt: 1});
  await settle();
  const [{id: statusId}] = getUserProcesses(state(), userId, 'approving', 'applyJoinGroup');
  await store.dispatch(ContentActions.fetchGroupWhichCanManage({userId: idFromName('裴远山')}));
  const articles = getUserApprovingCount(state());
  expect(articles).toBeGreaterThan(0);
  const approval = {statusId, operType: 'APPROVE', applyType: 'joinGroup'};
  await change('wexaApproveApply', ContentActions.approveApply, approval);
  expect(getUserApprovingCount(state())).toBe(articles);
  expect(getUserProcesses(state(), userId, 'approving', 'applyJoinGroup')).toEqual([]);
  await signIn('顾北辰');
  expect(await status()).toBe('approved');
  expect(backend.db.first('GroupMember', {group: groupId, user: idFromName('顾北辰')})).toBeDefined();
});

test('open requests stay listed when the response for an earlier state arrives late', async () => {
  ({backend, store} = await startContent('沈砚秋'));
  const {groupId} = ownClass;
  const {abstUser: userId} = backend.db.getOrThrow('Group', groupId);
  const list = {userId, groupId, processType: 'applyJoinGroup', pagingMode: 'pageLoad'} as const;
  const fetch = (applyStatus: 'approving' | 'rejected') =>
    store.dispatch(ContentActions.fetchUserProcessList({...list, applyStatus}));
  const waiting = () => getUserProcesses(state(), userId, 'approving', list.processType).length;
  await fetch('approving');
  const expected = waiting();
  expect(expected).toBeGreaterThan(0);
  const answer = delayResponse(backend, {func: 'wexaFetchUserProcessList'});
  await Promise.all([fetch('rejected'), fetch('approving'), settle().then(answer)]);
  expect(waiting()).toBe(expected);
});

test('the latest articles of several groups are loaded, unless one of the groups is missing', async () => {
  ({backend, store} = await startContent('林小满'));
  const groupIds = [groupOf('教室第三排'), ownClass.groupId];
  await store.dispatch(ContentActions.batchedFetchGroupLatestFeeds({groupIds}));
  for (const groupId of groupIds) {
    const feeds = getGroupById(state(), groupId).abstFeeds.toArray();
    expect(feeds.length).toBeGreaterThan(2);
    expect(feeds.every(feedId => feedById(state(), feedId).title)).toBe(true);
  }
  const missing = ContentActions.batchedFetchGroupLatestFeeds;
  expect(await outcome(bindActionCreator(missing, store.dispatch), {groupIds: [...groupIds, 'nowhere']})).toMatchObject(
    {ok: false},
  );
});

test('an article is reported, and an editor handles it', async () => {
  ({backend, store} = await startContent('唐果'));
  const report = {...article, applyType: 'ratout', type: 'repeat', typeLabel: '重复发布', reason: ''} as const;
  await change('wexaSubmitRatoutApply', ContentActions.submitRatoutApply, report);
  await signIn('裴远山');
  await store.dispatch(ContentActions.fetchFeedRatout(article));
  const [{metadataId}] = getFeedRatouts(state());
  expect(getFeedRatouts(state())).toMatchObject([{typeLabel: '重复发布', approving: true}]);
  await change('wexaApproveRatoutApply', ContentActions.approveRatoutApply, {statusId: metadataId});
  expect(getFeedRatouts(state())).toMatchObject([{approving: false, approverName: '裴远山'}]);
});
