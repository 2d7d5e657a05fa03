/** @jest-environment node */
import {runCloudFunc} from '@/packages/common/cloud/run';
import type {ParamsOf} from '@/packages/common/contract';
import {ERROR_CODES} from '@/packages/common/contract/refusals';
import type {Backend} from '../backend';
import {idFromName} from '../ids';
import {feedId} from '../seeds/articles';
import {groupId} from '../seeds/groups';
import {createTestBackend, refusalCode, signIn} from '../testBackend.fixture';

const NAME = '初中2班';
const CLASS = groupId(NAME, '纸鹤中学');
const TAG = `classSite_${CLASS}_1_${NAME}`;
const PUPIL = '林小满';
const TEACHER = '沈砚秋';

let backend: Backend;

beforeEach(async () => {
  backend = await createTestBackend();
});

const article: ParamsOf<'wexaPostFeed'> = {
  operType: 'create',
  postType: 'direct',
  isDraft: false,
  isGlobal: false,
  feedType: 'article',
  title: '明天不上课',
  abstract: '明天不上课',
  content: '<p>明天不上课。</p>',
  wordCount: 5,
  cover: '',
  tags: ['通知'],
  ctrbTags: [],
  category: 'noticeFeed',
};

async function makeGroup(subType: 'classSite' | 'interest', name: string) {
  const {objectId} = await runCloudFunc('wexaCreateGroup_2', {groupInfo: {subType, name}} as any);
  return {groupId: objectId, tag: `${subType}_${objectId}_1_${name}`};
}

/** Publishes a notice in a new class, which the notice's author has created. */
async function noticeElsewhere(nickname: string, more: Partial<typeof article> = {}) {
  await signIn(backend, nickname);
  const {tag} = await makeGroup('classSite', '我一个人的班');
  const {feed} = await runCloudFunc('wexaPostFeed', {...article, ctrbTags: [tag], ...more});
  return {id: feed.objectId, tag};
}

const isOnBoard = async (id: string) =>
  (await runCloudFunc('wexaFetchGroupNoticeFeeds', {groupId: CLASS, limit: 100})).data.some(
    ({feed}) => feed.objectId === id,
  );
const isRequested = (id: string) =>
  backend.db.count('Status', {content: id, group: CLASS, type: 'applyContribute'}) === 1;

describe('a notice for a class', () => {
  const groups = [{groupId: CLASS, groupUserId: ''}];
  const opened = {privacy: false as const, tags: [], pubTime: 0};
  const edited = {...article, operType: 'update'} as const;
  type Way = (feedId: string, tag: string) => Promise<unknown>;
  const ways: [
    way: string,
    contribute: Way,
    result: 'requested' | 'refused' | 'ignored',
    start?: Partial<typeof article>,
  ][] = [
    [
      'by changed tags',
      (id, tag) => runCloudFunc('wexaUpdateFeedTags', {feedId: id, ctrbTags: [tag, TAG]}),
      'requested',
    ],
    [
      'by a new version',
      (id, tag) => runCloudFunc('wexaPostFeed', {...edited, feedId: id, ctrbTags: [tag, TAG]}),
      'requested',
    ],
    [
      'when it becomes public',
      (id, tag) => runCloudFunc('wexaUpdateFeed', {...opened, feedId: id, ctrbTags: [tag, TAG]}),
      'requested',
      {privacy: true},
    ],
    [
      'by a request',
      id => runCloudFunc('wexaSubmitApply', {applyType: 'contribute', groupId: CLASS, feedId: id}),
      'requested',
    ],
    ['as homework', id => runCloudFunc('wexaSubmitHomeworkToClassSite', {feedId: id, groupId: CLASS}), 'requested'],
    [
      'without a request',
      id => runCloudFunc('wexaWrapContributeIntoGroups', {feedId: id, currentUserId: '', groups}),
      'refused',
    ],
    [
      'together with all articles of its author',
      () =>
        runCloudFunc('wexaContriUserArticlesIntoGroup', {
          groupId: CLASS,
          userId: backend.db.first('Feed', {title: article.title})!.creator,
        }),
      'ignored',
    ],
  ];

  test.each(ways)('that is contributed %s is only accepted at once if it comes from the teacher', async (...way) => {
    const [, contribute, result, start] = way;
    const {id, tag} = await noticeElsewhere(PUPIL, start);
    expect(await refusalCode(contribute(id, tag))).toBe(result === 'refused' ? ERROR_CODES.contribution : 'no refusal');
    expect([await isOnBoard(id), isRequested(id)]).toEqual([false, result === 'requested']);

    backend = await createTestBackend();
    const own = await noticeElsewhere(TEACHER, start);
    await contribute(own.id, own.tag);
    expect([await isOnBoard(own.id), isRequested(own.id)]).toEqual([result !== 'ignored', false]);
  });

  test('can be changed by its author after the teacher has accepted it, and stays in the class', async () => {
    const {id, tag} = await noticeElsewhere(PUPIL);
    await runCloudFunc('wexaUpdateFeedTags', {feedId: id, ctrbTags: [tag, TAG]});
    await signIn(backend, TEACHER);
    const {objectId: statusId} = backend.db.first('Status', {content: id, type: 'applyContribute'})!;
    expect(await runCloudFunc('wexaApproveApply', {statusId, operType: 'APPROVE'})).toMatchObject({code: 0});
    await signIn(backend, PUPIL);
    await runCloudFunc('wexaPostFeed', {...edited, feedId: id, title: '后天不上课', ctrbTags: [tag, TAG]});
    expect(await isOnBoard(id)).toBe(true);
  });

  test('can’t be made from an article that is in the class already', async () => {
    const id = feedId('外婆的秤');
    await signIn(backend, PUPIL);
    const {tag} = await makeGroup('classSite', '我一个人的班');
    expect(await refusalCode(runCloudFunc('wexaPostFeed', {...edited, feedId: id, ctrbTags: [tag]}))).toBe(403);
    expect(await isOnBoard(id)).toBe(false);
  });
});

describe('an article can be reviewed', () => {
  const id = feedId('外婆的秤');
  const review = {feedId: id, feedType: 'article', title: '', postType: 'direct', operType: 'create'} as const;
  const said = {reviewScore: 1, content: '', abstract: '', atUsers: [], repostFlag: false};
  /** Whether the article's page offers a review. Expects that posting one has the same result. */
  const mayReview = async () => {
    const {hasWriteReviewPerm} = await runCloudFunc('wexaFetchFeedContributeGroups', {feedId: id});
    const code = await refusalCode(runCloudFunc('wexaPostReview', {...review, ...said}));
    expect(code).toBe(hasWriteReviewPerm ? 'no refusal' : 403);
    return hasWriteReviewPerm;
  };
  const collect = (groupId: string) =>
    runCloudFunc('wexaWrapContributeIntoGroups', {
      feedId: id,
      currentUserId: '',
      groups: [{groupId, groupUserId: ''}],
    });

  test('by the editor of a column to which its author has contributed it, but not if the editor has added it', async () => {
    await signIn(backend, '唐果');
    const column = (await makeGroup('interest', '我收藏的')).groupId;
    backend.db.update('Group', column, {status: 'recognized'});
    await collect(column);
    expect(await mayReview()).toBe(false);
    const groupInfo = {groupId: column};
    await runCloudFunc('wexaDeleteContributionByFeedId', {
      feedId: id,
      groupId: column,
      inboxType: 'default',
      groupInfo,
    });
    await signIn(backend, PUPIL);
    await runCloudFunc('wexaSubmitApply', {applyType: 'contribute', groupId: column, feedId: id});
    await signIn(backend, '唐果');
    const {objectId: statusId} = backend.db.first('Status', {content: id, group: column, type: 'applyContribute'})!;
    await runCloudFunc('wexaApproveApply', {statusId, operType: 'APPROVE'});
    expect(await mayReview()).toBe(true);
  });

  test('by the teacher of a class after it was handed in to the class', async () => {
    backend.db.removeAll('Status', {content: id});
    backend.db.update('UserDetail', backend.db.getOrThrow('_User', idFromName(TEACHER)).detail, {
      teacherIdentifiedStatus: undefined,
    });
    backend.db.update('_User', idFromName(TEACHER), {editorRole: 'Level0'});
    await signIn(backend, TEACHER);
    await collect(CLASS);
    expect(await mayReview()).toBe(false);
    await signIn(backend, PUPIL);
    await runCloudFunc('wexaSubmitHomeworkToClassSite', {feedId: id, groupId: CLASS});
    await signIn(backend, TEACHER);
    expect(await mayReview()).toBe(true);
    // private homework isn't placed in any group
    backend.db.removeAll('Status', {content: id, type: 'postGroupFeed'});
    backend.db.update('Feed', id, {privacy: true});
    expect(await mayReview()).toBe(true);
  });
});

test.each([4070908800000, 8.64e15])(
  'a private article that becomes public gets the current time as its publication time, whatever the client sends (%d)',
  async pubTime => {
    await signIn(backend, PUPIL);
    const id = feedId('被窝里的灯');
    const before = new Date().toISOString();
    await runCloudFunc('wexaUpdateFeed', {feedId: id, privacy: false, tags: [], ctrbTags: [], pubTime});
    const {feed} = await runCloudFunc('wexaFetchFeedContent', {feedId: id});
    expect(feed.pubTime >= before && feed.pubTime <= new Date().toISOString()).toBe(true);
    const userId = idFromName(PUPIL);
    expect(await refusalCode(runCloudFunc('wexaFetchUserAchvDatas', {userId} as any))).toBe('no refusal');
  },
);

test.each([1e12, -1e12])(
  'an article counts at most as many words as characters, whatever the client sends (%d)',
  async wordCount => {
    await signIn(backend, PUPIL);
    const userId = idFromName(PUPIL);
    const words = async () => (await runCloudFunc('wexaFetchUserInfoWithDetails', {userId})).detail.wordCnt!;
    const before = await words();
    await runCloudFunc('wexaPostFeed', {...article, category: '', wordCount});
    const more = (await words()) - before;
    expect([more >= 0, more <= article.content.length]).toEqual([true, true]);
  },
);
