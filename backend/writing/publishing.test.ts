/** @jest-environment node */
import {runCloudFunc} from '@/packages/common/cloud/run';
import type {ParamsOf} from '@/packages/common/contract';
import type {FeedCategory} from '@/packages/common/contract/feedShapes';
import type {PublishTargets} from '@/packages/common/contract/publishTags';
import {ERROR_CODES} from '@/packages/common/contract/refusals';
import type {Backend} from '../backend';
import type {Row} from '../database';
import {requestsTo} from '../groups/applications';
import {createGroup} from '../groups/create';
import {groupsManagedBy, removeMember, updateMembership} from '../groups/members';
import {feedsIn, groupsOfFeed} from '../groups/placements';
import {rawGroup} from '../groups/responses';
import {idFromName} from '../ids';
import {placeAndNotify} from '../notices/contributions';
import {feedId} from '../seeds/articles';
import {groupId} from '../seeds/groups';
import {createTestBackend, refusalCode, signIn} from '../testBackend.fixture';
import {exactlyDaysAgo, today} from '../times';
import {followTimeline} from './followTimeline';
import {removeGroup} from './removal';
import {rememberRemoval} from './targets';
import {postTimelineEntry} from './timeline';

let backend: Backend;

beforeEach(async () => {
  backend = await createTestBackend();
});

const text: Omit<ParamsOf<'wexaPostFeedDraft'>, 'operType' | 'draftOperType'> = {
  feedType: 'article',
  title: '风筝的说明文',
  abstract: '线在谁手里',
  content: '<p>线在谁手里。</p>',
  wordCount: 6,
  cover: '',
  tags: ['说明文'],
  ctrbTags: [],
  category: '',
};

const article: ParamsOf<'wexaPostFeed'> = {
  ...text,
  operType: 'create',
  postType: 'direct',
  isDraft: false,
  isGlobal: false,
};

const target = (kind: string, name: string) => `${kind}_${groupId(name)}_1_${name}`;
const namesOf = (id: string) =>
  groupsOfFeed(backend.db, id)
    .map(({name}) => name)
    .sort();

test('an article is placed in plates at once, offered to columns, and removed from groups that it no longer names', async () => {
  await signIn(backend, '唐果');
  const ctrbTags = [target('plate', '成长习作'), target('interest', '海边来信')];
  const {feed, status, point} = await runCloudFunc('wexaPostFeed', {...article, feedId: 'of-the-device', ctrbTags});
  const id = feed.objectId;
  expect([status?.type, point]).toEqual(['postFeed', 5]);
  expect(namesOf(id)).toEqual(['成长习作', '纸鹤中学']);

  const userId = idFromName('陆听潮');
  await signIn(backend, '陆听潮');
  expect(await runCloudFunc('wexaFetchGroupWhichCanManage', {userId, type: 'onlyTotalNumber'})).toEqual({
    data: 1,
    isShowButton: true,
  });
  expect(await refusalCode(runCloudFunc('wexaPostFeed', {...article, operType: 'update', feedId: id}))).toBe(403);

  await signIn(backend, '唐果');
  await runCloudFunc('wexaUpdateFeedTags', {feedId: id, ctrbTags: []});
  expect(namesOf(id)).toEqual(['纸鹤中学']);
  const changed = await runCloudFunc('wexaPostFeed', {...article, operType: 'update', feedId: id, title: '新题目'});
  expect([changed.point, changed.feed.articles.length]).toEqual([undefined, 2]);
  expect((await runCloudFunc('wexaFetchFeedHisArticles', {feedId: id})).map(({article}) => article.title)).toEqual([
    '新题目',
    '风筝的说明文',
  ]);
});

test('notices and activities are placed only in the selected groups, not in the author’s school', async () => {
  await signIn(backend, '沈砚秋');
  const name = '初中2班';
  const ctrbTags = [`classSite_${groupId(name, '纸鹤中学')}_1_${name}`];
  const placesOf = async (category: FeedCategory) =>
    namesOf((await runCloudFunc('wexaPostFeed', {...article, category, ctrbTags})).feed.objectId);
  expect(await placesOf('noticeFeed')).toEqual([name]);
  expect(await placesOf('activityFeed')).toEqual([name]);
  expect(await placesOf('reprintFeed')).toEqual([name, '纸鹤中学']);
});

describe('an activity', () => {
  const CLASS = `classSite_${groupId('初中2班', '纸鹤中学')}_1_初中2班`;

  async function createActivity(ctrbTags: string[], given: Partial<typeof article> = {}): Promise<string> {
    // only some users may publish an activity for everybody
    if (given.isGlobal) backend.db.update('_User', idFromName('沈砚秋'), {editorRole: 'Level5'});
    await signIn(backend, '沈砚秋');
    const call = {...article, ...given, title: '只写我们班', category: 'activityFeed', ctrbTags} as const;
    const {feed} = await runCloudFunc('wexaPostFeed', call);
    return backend.db.getOrThrow('Feed', feed.objectId).relatedActivity!;
  }

  /** Which lists show the activity to a user, its status there, and whether it accepts the user's articles. */
  async function accessOf(nickname: string, id: string) {
    await signIn(backend, nickname);
    const userId = idFromName(nickname);
    const isAmong = (groups: {objectId?: string}[] = []) => groups.some(({objectId}) => objectId === id);
    const asked = {userId, searchKey: '只写我们班', limit: 10};
    const lists = [
      (await runCloudFunc('wexaFetchActivityList', {})).groupList,
      (await runCloudFunc('wexaFetchActivityList_v3_3', {limit: 100})).groupList,
    ];
    const tags = [
      ((await runCloudFunc('wexaGetRecommendTags_v3_3', {userId, tags: []})) as any).activityData?.data,
      ((await runCloudFunc('wexaSearchTags', {...asked, type: 'activity'})) as any).data,
      ((await runCloudFunc('wexaSearchTags', asked)) as any).activity.data,
    ];
    const {baseInfo, detailInfo} = await runCloudFunc('wexaFetchActivityInfo', {groupId: id});
    const {feed} = await runCloudFunc('wexaPostFeed', article);
    const groups = [{groupId: id}] as any;
    const ctrbTags = [`activity_${id}_1_只写我们班`];
    const refused = [
      await refusalCode(runCloudFunc('wexaWrapContributeIntoGroups', {feedId: feed.objectId, groups})),
      await refusalCode(runCloudFunc('wexaPostFeed', {...article, ctrbTags})),
    ];
    const taken = feedsIn(backend.db, backend.db.getOrThrow('Group', id)).filter(({creator}) => creator === userId);
    return {
      lists: lists.map(isAmong),
      tags: tags.map(isAmong),
      status: [baseInfo.status, detailInfo.status],
      takes: [...refused, taken.length],
    };
  }

  const OPEN = {
    lists: [true, true],
    tags: [true, true, true],
    status: ['activated', 'activated'],
    takes: ['no refusal', 'no refusal', 2],
  };
  const CLOSED = {
    lists: [false, false],
    tags: [false, false, false],
    status: ['expired', 'expired'],
    takes: [10901, 10901, 0],
  };

  test('for one class is open to its members and its creator only', async () => {
    const id = await createActivity([CLASS]);
    expect(await accessOf('林小满', id)).toEqual(OPEN);
    expect(await accessOf('沈砚秋', id)).toEqual(OPEN);
    expect(await accessOf('陆听潮', id)).toEqual(CLOSED);
  });

  test.each<[string, (feedId: string, group: {groupId: string}) => unknown]>([
    [
      'has removed the announcement from its page',
      (feedId, group) =>
        runCloudFunc('wexaDeleteContributionByFeedId', {feedId, ...group, groupInfo: group, inboxType: 'default'}),
    ],
    ['was deleted', (_, {groupId: id}) => removeGroup(backend.db, backend.db.getOrThrow('Group', id))],
  ])('for one class that %s stays closed to others', async (_what, end) => {
    const id = await createActivity([CLASS]);
    const {objectId} = backend.db.first('Feed', {relatedActivity: id})!;
    await end(objectId, {groupId: groupId('初中2班', '纸鹤中学')});
    expect(backend.db.getOrThrow('Feed', objectId).ctrbTags).toEqual([]);
    expect(await accessOf('陆听潮', id)).toEqual(CLOSED);
    expect(await accessOf('沈砚秋', id)).toEqual(OPEN);
  });

  test.each([
    ['everybody', {isGlobal: true}, [CLASS]],
    ['a class and a column', {}, [CLASS, target('interest', '海边来信')]],
  ])('for %s is open to others', async (_case, given, ctrbTags) => {
    expect(await accessOf('陆听潮', await createActivity(ctrbTags, given))).toEqual(OPEN);
  });

  test.each<[string, (feedId: string) => Promise<unknown>]>([
    [
      'publishes it again for a class only',
      feedId => {
        const narrower = {...article, operType: 'update', category: 'activityFeed', feedId} as const;
        return runCloudFunc('wexaPostFeed', {...narrower, title: '只写我们班', ctrbTags: [CLASS]});
      },
    ],
    [
      'withdraws it from the column',
      feedId => {
        const group = {groupId: groupId('海边来信')};
        return runCloudFunc('wexaDeleteContributionByFeedId', {
          feedId,
          ...group,
          groupInfo: group,
          inboxType: 'default',
        });
      },
    ],
  ])('for a class and a column is closed to others once its teacher %s', async (_how, restrict) => {
    const id = await createActivity([CLASS, target('interest', '海边来信')]);
    await restrict(backend.db.first('Feed', {relatedActivity: id})!.objectId);
    expect(await accessOf('陆听潮', id)).toEqual(CLOSED);
    expect(await accessOf('林小满', id)).toEqual(OPEN);
  });

  test('for one class is on nobody’s timeline until it is opened to others', async () => {
    const {objectId: feedId} = backend.db.first('Feed', {relatedActivity: await createActivity([CLASS])})!;
    const isOnTimeline = () => followTimeline(backend, idFromName('林小满')).some(({content}) => content === feedId);
    const before = isOnTimeline();
    const wider = {...article, operType: 'update', category: 'activityFeed', feedId} as const;
    await runCloudFunc('wexaPostFeed', {...wider, ctrbTags: [CLASS, target('interest', '海边来信')]});
    expect([before, isOnTimeline()]).toEqual([false, true]);
  });

  test('that was deleted accepts no draft that was written for it, which can only be published as private', async () => {
    const id = await createActivity([]);
    await signIn(backend, '林小满');
    const ctrbTags = [`activity_${id}_1_只写我们班`];
    const {feed} = await runCloudFunc('wexaPostFeedDraft', {
      ...text,
      ctrbTags,
      operType: 'create',
      draftOperType: 'create',
    });
    await signIn(backend, '沈砚秋');
    await runCloudFunc('wexaDeleteActivity', {groupId: id} as any);
    await signIn(backend, '林小满');
    const sent = {...article, ctrbTags, feedId: feed.objectId, postType: 'fromDraft'} as const;
    expect(await refusalCode(runCloudFunc('wexaPostFeed', sent))).toBe(10901);
    expect(backend.db.getOrThrow('Feed', feed.objectId).article).toBeUndefined();
    expect(await refusalCode(runCloudFunc('wexaPostFeed', {...sent, privacy: true}))).toBe('no refusal');
  });

  test('for a class and a column stays open to everybody when the column is deleted, even if the column had removed it', async () => {
    const column = groupId('海边来信');
    for (const isTaken of [true, false]) {
      const id = await createActivity([CLASS, target('interest', '教室第三排'), target('interest', '海边来信')]);
      const {objectId: feedId} = backend.db.first('Feed', {relatedActivity: id})!;
      if (isTaken) rememberRemoval(backend.db, feedId, column);
    }
    for (const name of ['教室第三排', '海边来信']) {
      removeGroup(backend.db, backend.db.getOrThrow('Group', groupId(name)));
    }
    const contests = backend.db.find('Group', {name: '只写我们班'});
    expect(contests).toHaveLength(2);
    for (const {objectId} of contests) expect(await accessOf('陆听潮', objectId)).toEqual(OPEN);
  });

  test('is placed in the selected column, and in no other automatically', async () => {
    const [own, other] = ['我自己的专栏', '我的另一个专栏'].map(name =>
      createGroup(backend.db, {
        subType: 'interest',
        status: 'recognized',
        name,
        desc: '',
        creator: idFromName('沈砚秋'),
      }),
    );
    const id = await createActivity([CLASS, `interest_${own.objectId}_1_${own.name}`]);
    const {objectId: feedId} = backend.db.first('Feed', {relatedActivity: id})!;
    expect(namesOf(feedId)).toEqual(['初中2班', own.name]);

    const forClass = await createActivity([CLASS]);
    await runCloudFunc('wexaContriUserArticlesIntoGroup', {groupId: other.objectId, userId: idFromName('沈砚秋')});
    const taken = feedsIn(backend.db, other).map(({category}) => category);
    expect([taken.length > 0, taken.includes('activityFeed')]).toEqual([true, false]);
    // another user can't open the activity to everybody by adding its announcement to a column
    await signIn(backend, '陆听潮');
    backend.db.update('_User', idFromName('陆听潮'), {editorRole: 'Level2'});
    const call = {feedId: backend.db.first('Feed', {relatedActivity: forClass})!.objectId};
    const column = {groupId: groupId('海边来信')};
    expect(await refusalCode(runCloudFunc('wexaWrapContributeIntoGroups', {...call, groups: [column]} as any))).toBe(
      10901,
    );
    const asked = {...call, ...column, applyType: 'contribute'} as const;
    expect(await runCloudFunc('wexaSubmitApply', asked)).toMatchObject({code: 1});
    expect(await accessOf('陆听潮', forClass)).toEqual(CLOSED);

    // an activity doesn't accept the announcement of another one
    const groups = [{groupId: forClass}] as any;
    await signIn(backend, '沈砚秋');
    expect(await refusalCode(runCloudFunc('wexaWrapContributeIntoGroups', {feedId, groups}))).toBe(10901);
  });

  test('for short comments accepts no articles, not even from its creator', async () => {
    const id = await createActivity([CLASS], {isGlobal: true, subCategory: 'leaving_message'});
    const shown = {...OPEN, tags: CLOSED.tags, takes: CLOSED.takes};
    expect(await accessOf('陆听潮', id)).toEqual(shown);
    expect(await accessOf('沈砚秋', id)).toEqual(shown);
  });
});

describe('homework', () => {
  const NAME = '初中2班';
  const CLASS = groupId(NAME, '纸鹤中学');
  const HOMEWORK = `classSite:homework_${CLASS}_1_${NAME}`;
  const SET = idFromName('corpus:声音收集册');
  const IN_SET = `corpus:homework_${SET}:${CLASS}_1_声音收集册`;
  const leaveClass = (nickname: string) =>
    removeMember(backend.db, backend.db.getOrThrow('Group', CLASS), idFromName(nickname));
  const isFiled = (content: string) => backend.db.count('Status', {content, type: 'postHomework'}) > 0;
  const write = async (ctrbTags: string[], more: Partial<typeof article> = {}) =>
    (await runCloudFunc('wexaPostFeed', {...article, ctrbTags, ...more})).feed.objectId;

  test.each<[string, string, () => unknown]>([
    ['who is a SuperAdmin, but not a member of the class', HOMEWORK, () => signIn(backend, '站长老周')],
    ['who has left the class', HOMEWORK, () => leaveClass('林小满')],
    ['whose class was deleted', HOMEWORK, () => removeGroup(backend.db, backend.db.getOrThrow('Group', CLASS))],
    ['whose set was deleted', IN_SET, () => backend.db.update('Corpus', SET, {active: 0})],
  ])('of a user %s is refused before anything changes', async (_who, tag, lose) => {
    await signIn(backend, '林小满');
    await lose();
    const {feed} = await runCloudFunc('wexaPostFeedDraft', {
      ...text,
      ctrbTags: [tag],
      operType: 'create',
      draftOperType: 'create',
    });
    const feedId = await write([]);
    const [before, count] = [backend.db.getOrThrow('Feed', feedId), backend.db.count('Feed', {})];
    const ways = [
      runCloudFunc('wexaPostFeed', {...article, ctrbTags: [tag]}),
      runCloudFunc('wexaPostFeed', {...article, ctrbTags: [tag], feedId: feed.objectId}),
      runCloudFunc('wexaPostFeed', {...article, ctrbTags: [tag], operType: 'update', feedId}),
      runCloudFunc('wexaUpdateFeed', {feedId, privacy: false, tags: [], ctrbTags: [tag], pubTime: 0}),
      runCloudFunc('wexaUpdateFeedTags', {feedId, ctrbTags: [tag]}),
    ];
    expect(await Promise.all(ways.map(refusalCode))).toEqual(ways.map(() => ERROR_CODES.contribution));
    expect([backend.db.getOrThrow('Feed', feedId), backend.db.count('Feed', {})]).toEqual([before, count]);
    expect(backend.db.getOrThrow('Feed', feed.objectId).article).toBeUndefined();
  });

  test('can be changed after its author has left the class, and isn’t offered to the class when it becomes public', async () => {
    await signIn(backend, '林小满');
    const byPage = await write([HOMEWORK, IN_SET], {privacy: true});
    const chosen = await write([], {privacy: true});
    await runCloudFunc('wexaSubmitHomeworkToClassSite', {groupId: CLASS, feedId: chosen});
    expect([isFiled(byPage), isFiled(chosen)]).toEqual([true, true]);
    const keptPrivate = await write([`classSite_${CLASS}_1_${NAME}`], {privacy: true});
    leaveClass('林小满');
    backend.db.update('Corpus', SET, {active: 0});
    for (const feedId of [byPage, chosen]) {
      const {ctrbTags} = backend.db.getOrThrow('Feed', feedId);
      await write(ctrbTags, {operType: 'update', feedId});
      const plain = [...ctrbTags, `classSite_${CLASS}_1_${NAME}`];
      await runCloudFunc('wexaUpdateFeed', {feedId, privacy: false, tags: [], ctrbTags: plain, pubTime: 0});
      await runCloudFunc('wexaUpdateFeedTags', {feedId, ctrbTags: plain});
      expect(backend.db.count('Status', {content: feedId, type: 'applyContribute'})).toBe(0);
      expect([namesOf(feedId), isFiled(feedId)]).toEqual([['纸鹤中学'], true]);
    }
    const {ctrbTags} = backend.db.getOrThrow('Feed', keptPrivate);
    await runCloudFunc('wexaUpdateFeed', {feedId: keptPrivate, privacy: false, tags: [], ctrbTags, pubTime: 0});
    expect(backend.db.count('Status', {content: keptPrivate, type: 'applyContribute'})).toBe(0);
  });
});

test('an editor who changes a private article can’t make it public', async () => {
  const homework = `classSite:homework_${groupId('初中2班', '纸鹤中学')}_1_初中2班`;
  await signIn(backend, '林小满');
  const {feed} = await runCloudFunc('wexaPostFeed', {...article, privacy: true, ctrbTags: [homework]});
  backend.db.update('_User', idFromName('沈砚秋'), {editorRole: 'Level3'});
  await signIn(backend, '沈砚秋');
  const version = {...article, operType: 'update' as const, feedId: feed.objectId, ctrbTags: [homework]};
  expect((await runCloudFunc('wexaPostFeed', {...version, privacy: false})).feed.privacy).toBe(true);
});

describe('the week of a class', () => {
  const NAME = '初中2班';
  const CLASS = groupId(NAME, '纸鹤中学');
  const IN_CLASS = `classSite_${CLASS}_1_${NAME}`;
  const HOMEWORK = `classSite:homework_${CLASS}_1_${NAME}`;
  const write = async (nickname: string, title: string, ctrbTags: string[], more: Partial<typeof article> = {}) => {
    await signIn(backend, nickname);
    return (await runCloudFunc('wexaPostFeed', {...article, title, ctrbTags, ...more})).feed.objectId;
  };
  const week = async (nickname: string) => {
    await signIn(backend, nickname);
    const [year, month] = today().split('-').map(Number);
    const weeks = await runCloudFunc('wexaFetchWeeklyCorpusStatDatas', {groupId: CLASS, year, month});
    const {week, creatorCount} = weeks.at(-1)!;
    const asked = {groupId: CLASS, year, month, week};
    const {statuses} = await runCloudFunc('wexaFetchWeeklyCorpusFeedDatas', {...asked, limit: 100});
    const {publishUsers, nonPublishUsers} = await runCloudFunc('wexaFetchWeeklyCorpusUserDatas', asked);
    expect(publishUsers).toHaveLength(creatorCount);
    // the article counts of the users add up to the number of listed articles
    expect(publishUsers.reduce((sum, {articleCount}) => sum + articleCount, 0)).toBe(statuses.length);
    const names = (users: {nickname: string}[]) => users.map(one => one.nickname);
    return {titles: statuses.map(({feed}) => feed.title), wrote: names(publishUsers), missing: names(nonPublishUsers)};
  };

  beforeEach(() => {
    // removes the articles of the sample data
    backend.db.removeAll('Status', {group: CLASS});
  });

  test('contains each article and homework once, but no notices, and no older articles that were added to the class together', async () => {
    await write('许多多', '旧的', []);
    const [old] = backend.db.find('Feed', {title: '旧的'});
    backend.db.update('Feed', old.objectId, {pubTime: exactlyDaysAgo(40)});
    await runCloudFunc('wexaContriUserArticlesIntoGroup', {groupId: CLASS, userId: idFromName('许多多')});
    expect(backend.db.count('Status', {content: old.objectId, group: CLASS})).toBe(1);
    await write('林小满', '两处都有', [IN_CLASS, HOMEWORK]);
    const homework = await write('唐果', '只给老师', [HOMEWORK], {privacy: true, subCategory: 'homework'});
    await write('沈砚秋', '通知', [IN_CLASS], {category: 'noticeFeed'});
    const stranger = await write('陆听潮', '外人的', []);
    placeAndNotify(
      backend.db,
      backend.db.getOrThrow('Feed', stranger),
      backend.db.getOrThrow('Group', CLASS),
      idFromName('沈砚秋'),
    );
    const {titles, wrote, missing} = await week('许多多');
    expect([titles.includes('两处都有'), titles.filter(title => /旧的|只给老师|通知|外人的/.test(title))]).toEqual([
      true,
      [],
    ]);
    expect(wrote).toEqual(expect.arrayContaining(['林小满', '唐果']));
    expect(missing).not.toContain('沈砚秋');
    expect(new Set(titles).size).toBe(titles.length);
    const open = await write('唐果', '老师放进来的', []);
    placeAndNotify(
      backend.db,
      backend.db.getOrThrow('Feed', open),
      backend.db.getOrThrow('Group', CLASS),
      idFromName('沈砚秋'),
    );
    removeMember(backend.db, backend.db.getOrThrow('Group', CLASS), idFromName('唐果'));
    const seen = await week('沈砚秋');
    expect(seen.titles).toEqual(expect.arrayContaining(['只给老师', '老师放进来的']));
    expect(seen.wrote).toContain('唐果');

    const reviews = async (nickname: string) => {
      await signIn(backend, nickname);
      return (await runCloudFunc('wexaFetchUserAchvDatas', {userId: idFromName('沈砚秋')})).reviewCount;
    };
    const before = [await reviews('许多多'), await reviews('沈砚秋')];
    const review = {
      parent: homework,
      creator: idFromName('沈砚秋'),
      score: 4,
      atUsers: [],
      pubTime: new Date().toISOString(),
    };
    backend.db.create('Review', {...review, article: backend.db.getOrThrow('Feed', homework).article});
    expect([await reviews('许多多'), await reviews('沈砚秋')]).toEqual([before[0], before[1] + 1]);
  });

  test('keeps homework that was removed from the page of the class, also in its set, with the teacher’s stars', async () => {
    await signIn(backend, '林小满');
    const found = await runCloudFunc('wexaSearchTags', {searchKey: '声音收集', type: 'classSite', limit: 10});
    const [{ctrbTag}] = (found as PublishTargets).data;
    const feedId = await write('林小满', '风声', [IN_CLASS, ctrbTag]);
    await signIn(backend, '沈砚秋');
    const review = {content: '好', abstract: '好', reviewScore: 4, repostFlag: false} as const;
    const kind = {feedType: 'article', title: '', postType: 'direct', operType: 'create'} as const;
    await runCloudFunc('wexaPostReview', {feedId, ...review, ...kind, atUsers: []});
    await runCloudFunc('wexaDeleteContributionByFeedId', {
      feedId,
      groupId: CLASS,
      inboxType: 'default',
      groupInfo: {groupId: CLASS},
    });
    expect(groupsOfFeed(backend.db, feedId).map(({objectId}) => objectId)).not.toContain(CLASS);
    expect(backend.db.getOrThrow('Feed', feedId).ctrbTags).toEqual([ctrbTag]);
    const expectScore = async (score: number) => {
      const lists = await Promise.all([
        runCloudFunc('wexaFetchTopicCorpusFeedDatas', {corpusId: idFromName('corpus:声音收集册')}),
        runCloudFunc('wexaFetchGroupHomeworkFeeds', {groupId: CLASS}),
      ]);
      for (const {statuses} of lists) expect(statuses).toMatchObject([{feed: {title: '风声'}, metadata: {score}}]);
      return lists[0].statuses[0].status.objectId;
    };
    const statusId = await expectScore(80);
    await write('林小满', '风声', [ctrbTag], {operType: 'update', feedId});
    expect(groupsOfFeed(backend.db, feedId).map(({objectId}) => objectId)).not.toContain(CLASS);
    // a later score replaces the stars of the review
    await signIn(backend, '沈砚秋');
    await runCloudFunc('wexaUpdateSocialStatusMetadata', {statusId, score: 95});
    await expectScore(95);
  });

  test.each<[string, boolean, (group: Row<'Group'>, user: string) => unknown, number]>([
    ['a manager who has left', true, (group, user) => removeMember(backend.db, group, user), 80],
    ['a former manager', true, (group, user) => updateMembership(backend.db, group, [user], {isAdmin: false}), 80],
    ['a later manager', false, (group, user) => updateMembership(backend.db, group, [user], {isAdmin: true}), 0],
    [
      'somebody who came back as a manager',
      false,
      (group, user) => {
        removeMember(backend.db, group, user);
        updateMembership(backend.db, group, [user], {isAdmin: true});
      },
      0,
    ],
  ])(
    'scores homework by a review’s stars only if the reviewer managed the class at the time: %s',
    async (_who, isAdmin, change, score) => {
      const userId = idFromName('温故');
      const group = backend.db.getOrThrow('Group', CLASS);
      updateMembership(backend.db, group, [userId], {isAdmin});
      const feedId = await write('唐果', '只给老师', [HOMEWORK], {privacy: true, subCategory: 'homework'});
      // public, so that somebody who doesn't manage the class can review it
      backend.db.update('Feed', feedId, {privacy: false});
      await signIn(backend, '温故');
      const review = {content: '好', abstract: '好', reviewScore: 4, repostFlag: false, atUsers: []};
      const kind = {feedType: 'article', title: '', postType: 'direct', operType: 'create'} as const;
      await runCloudFunc('wexaPostReview', {feedId, ...review, ...kind});
      change(group, userId);
      await signIn(backend, '唐果');
      const {statuses} = await runCloudFunc('wexaFetchGroupHomeworkFeeds', {groupId: CLASS});
      expect(statuses).toMatchObject([{metadata: {score}}]);
    },
  );
});

test('the stars of reviews in the sample data count in all classes that the reviewer manages', () => {
  for (const {creator, runs} of backend.db.find('Review')) expect(runs).toEqual(groupsManagedBy(backend.db, creator));
});

test.each<[string, (feedId: string, groupId: string) => Promise<unknown>]>([
  ['still has it', async () => undefined],
  [
    'has removed it from its page',
    (feedId, groupId) =>
      runCloudFunc('wexaDeleteContributionByFeedId', {feedId, groupId, groupInfo: {groupId}, inboxType: 'default'}),
  ],
  ['is no longer selected', feedId => runCloudFunc('wexaUpdateFeedTags', {feedId, ctrbTags: []})],
  ['was deleted', async (_, groupId) => removeGroup(backend.db, backend.db.getOrThrow('Group', groupId))],
])('a notice for one class isn’t on the timeline of its author’s followers: the class %s', async (_case, end) => {
  const id = groupId('初中2班', '纸鹤中学');
  await signIn(backend, '沈砚秋');
  const ctrbTags = [`classSite_${id}_1_初中2班`];
  const {feed} = await runCloudFunc('wexaPostFeed', {...article, category: 'noticeFeed', tags: ['通知'], ctrbTags});
  await end(feed.objectId, id);
  expect(followTimeline(backend, idFromName('林小满')).some(({content}) => content === feed.objectId)).toBe(false);
});

test('an article isn’t placed in a column that its author has entered as a school', async () => {
  const me = await signIn(backend, '唐果');
  const userId = me.id!;
  await runCloudFunc('wexaUpdateUserDetailInfo', {id: idFromName('detail:唐果'), userId, campus: groupId('海边来信')});
  expect(namesOf((await runCloudFunc('wexaPostFeed', article)).feed.objectId)).toEqual([]);
});

test('a draft is visible to its author only, until it is published', async () => {
  await signIn(backend, '唐果');
  const userId = idFromName('唐果');
  const draft = {...text, draftOperType: 'create', operType: 'create'} as const;
  const first = await runCloudFunc('wexaPostFeedDraft', draft);
  const id = first.feed.objectId;
  const second = await runCloudFunc('wexaPostFeedDraft', {...draft, feedId: id, title: '第二稿'});
  const ids = ({feed, article, status}: typeof first) => [feed.objectId, article.objectId, status.objectId];
  expect(ids(second)).toEqual(ids(first));
  const {datas, totalCnt} = await runCloudFunc('wexaGetAllDrafts', {userId});
  expect([totalCnt, datas[0].article.title, datas[0].parent.article]).toEqual([1, '第二稿', undefined]);

  await signIn(backend, '许多多');
  expect(await refusalCode(runCloudFunc('wexaFetchFeedContent', {feedId: id}))).toBe(403);
  await signIn(backend, '唐果');
  const {feed} = await runCloudFunc('wexaPostFeed', {...article, postType: 'fromDraft', feedId: id});
  expect([feed.objectId, feed.draft]).toEqual([id, undefined]);
  expect((await runCloudFunc('wexaGetAllDrafts', {userId})).totalCnt).toBe(0);
});

test('the author and an editor of an article have separate drafts, and a private article stays private', async () => {
  backend.db.removeAll('Status', {type: 'postFeedDraft'});
  const id = feedId('外婆的秤');
  const version = {...article, feedId: id, operType: 'update'} as const;
  const draft = {...text, feedId: id, operType: 'update', draftOperType: 'create'} as const;
  const own = async () => (await runCloudFunc('wexaFetchFeedContent', {feedId: id})).draft?.title;
  const drafts = async (name: string) => (await runCloudFunc('wexaGetAllDrafts', {userId: idFromName(name)})).totalCnt;
  await signIn(backend, '林小满');
  await runCloudFunc('wexaPostFeedDraft', {...draft, title: '小满的新稿'});
  const hidden = await runCloudFunc('wexaPostFeedDraft', {...draft, feedId: undefined, operType: 'create'});

  await signIn(backend, '裴远山');
  expect(await own()).toBeUndefined();
  await runCloudFunc('wexaPostFeedDraft', {...draft, title: '编辑的改稿'});
  expect([await own(), await drafts('裴远山')]).toEqual(['编辑的改稿', 1]);
  const {feed, article: changed} = await runCloudFunc('wexaPostFeed', {...version, title: '改好了'});
  expect([feed.creator.objectId, changed.creator.objectId]).toEqual([idFromName('林小满'), idFromName('裴远山')]);
  expect(await drafts('裴远山')).toBe(0);
  expect(await refusalCode(runCloudFunc('wexaPostFeed', {...version, feedId: hidden.feed.objectId}))).toBe(403);

  await signIn(backend, '林小满');
  expect([await own(), await drafts('林小满')]).toEqual(['小满的新稿', 2]);
  const diary = {...version, feedId: feedId('被窝里的灯')};
  expect((await runCloudFunc('wexaPostFeed', diary)).feed.privacy).toBe(true);
});

test('a draft of a deleted article becomes a new article; a draft that was never sent can be deleted', async () => {
  const removed = feedId('如果星星是一种零钱');
  await signIn(backend, '唐果');
  const {feed} = await runCloudFunc('wexaPostFeed', {...article, postType: 'fromDraft', feedId: removed});
  expect(feed.objectId).not.toBe(removed);
  expect(await refusalCode(runCloudFunc('wexaPostFeed', {...article, operType: 'update', feedId: removed}))).toBe(
    10002,
  );
  expect(await refusalCode(runCloudFunc('wexaDeleteDraft', {parentId: 'of-the-device', parentType: 'feed'}))).toBe(
    'no refusal',
  );
});

test('a review needs a permission, keeps its first stars and changes the average', async () => {
  const id = feedId('第十七路公交车');
  const review = {feedId: id, feedType: 'article', title: '', postType: 'direct'} as const;
  const write = (reviewScore: number, content = '很好', operType: 'create' | 'update' = 'create') =>
    runCloudFunc('wexaPostReview', {
      ...review,
      operType,
      reviewScore,
      content,
      abstract: content,
      atUsers: [],
      repostFlag: false,
    });
  await signIn(backend, '唐果');
  expect(await refusalCode(write(5))).toBe(403);
  await signIn(backend, '沈砚秋');
  expect(await refusalCode(write(6))).toBe(403);
  const first = await write(4, '');
  expect([first.review.hasContent, first.feed.score, first.feed.reviewCount, first.point]).toEqual([false, 4, 1, 3]);
  expect((await write(1, '改过了', 'update')).review).toMatchObject({score: 4, abstract: '改过了'});
  await signIn(backend, '温故');
  expect((await write(5)).feed.score).toBe(4.5);
  expect(await runCloudFunc('wexaDeleteReview', {feedId: id, reviewId: first.review.objectId}).catch(e => e.code)).toBe(
    403,
  );
  await signIn(backend, '沈砚秋');
  expect(await runCloudFunc('wexaDeleteReview', {feedId: id, reviewId: first.review.objectId})).toEqual({score: 5});
});

test.each<[string, string[], (id: string) => unknown, boolean]>([
  ['without reactions', [], () => undefined, true],
  ['in a plate', [target('plate', '成长习作')], () => undefined, false],
  [
    'that was forwarded',
    [],
    id => postTimelineEntry(backend.db, 'repostFeed', id, idFromName('许多多'), {message: '好'}),
    false,
  ],
])(
  'deleting the text of an article %s only deletes the whole article if nobody else needs it',
  async (_kind, ctrbTags, touch, isDestroy) => {
    await signIn(backend, '唐果');
    const {feed} = await runCloudFunc('wexaPostFeed', {...article, ctrbTags});
    const feedId = feed.objectId;
    touch(feedId);
    // every public article is placed in its author's school, which doesn't prevent its complete deletion
    expect(namesOf(feedId)).toContain('纸鹤中学');
    const {feed: told} = await runCloudFunc('wexaFetchFeedContentSimple', {feedId});
    expect([told.postedGroups.length, told.repostCount].some(Boolean)).toBe(!isDestroy);
    if (!isDestroy)
      expect(await refusalCode(runCloudFunc('wexaDestroyFeed', {feedId, creatorId: idFromName('唐果')}))).toBe(403);
    expect(await runCloudFunc('wexaDeleteFeed', {feedId, active: 2})).toMatchObject({isDestroy});
  },
);

test('deleting the text of an article keeps what others wrote about it; an article that nobody else needs is deleted completely', async () => {
  const commented = feedId('外婆的秤');
  const silent = feedId('被窝里的灯');
  await signIn(backend, '许多多');
  expect(await refusalCode(runCloudFunc('wexaDeleteFeed', {feedId: commented}))).toBe(403);
  await signIn(backend, '林小满');
  expect(await runCloudFunc('wexaDeleteFeed', {feedId: commented, active: 2})).toMatchObject({isDestroy: false});
  expect(await runCloudFunc('wexaDeleteFeed', {feedId: silent, active: 2})).toMatchObject({isDestroy: true});
  expect(await refusalCode(runCloudFunc('wexaFetchFeedContent', {feedId: silent}))).toBe(10002);
  const homework = feedId('读后：《背影》里的橘子（林小满）');
  expect(await runCloudFunc('wexaDeleteFeed', {feedId: homework, active: 2})).toMatchObject({isDestroy: false});
  expect(backend.db.count('Status', {content: homework, type: 'postHomework'})).toBe(1);
  const left = await runCloudFunc('wexaFetchFeedContent', {feedId: commented});
  expect([left.feed.active, left.currArticle.content, left.feed.reviewCount]).toEqual([2, '', 2]);

  const [, version] = left.feed.articles.map(({objectId}) => objectId).reverse();
  const recover = () => runCloudFunc('wexaRecoverFeedVersion', {feedId: commented, articleId: version});
  expect(await refusalCode(recover())).toBe(403);
  await signIn(backend, '裴远山');
  expect((await recover()).feed).toMatchObject({active: 1, title: '外婆的秤', articles: left.feed.articles});
  await signIn(backend, '林小满');
  await runCloudFunc('wexaDeleteFeed', {feedId: commented, active: 2});
  const again = await runCloudFunc('wexaPostFeed', {...article, operType: 'update', feedId: commented});
  expect(again.feed).toMatchObject({objectId: commented, active: 1, reviewCount: 2});
  await signIn(backend, '裴远山');
  expect(await refusalCode(runCloudFunc('wexaDestroyFeed', {feedId: commented, creatorId: idFromName('裴远山')}))).toBe(
    403,
  );
});

describe('a text that was deleted', () => {
  const id = feedId('外婆的秤');
  const version = {...article, operType: 'update', feedId: id} as const;
  const remove = async (nickname: string, feed = id) => {
    await signIn(backend, nickname);
    return runCloudFunc('wexaDeleteFeed', {feedId: feed, active: 2});
  };
  const refused = (message: string) => ({code: 10901, rawMessage: message});

  test.each([
    ['its author', '林小满'],
    ['another editor', '陆听潮'],
  ])(
    'by an administrator can’t be published again by %s, only with the permission to recover it',
    async (_who, nickname) => {
      backend.db.update('_User', idFromName('陆听潮'), {editorRole: 'Level3'});
      await remove('裴远山');
      // a second deletion by the author doesn't allow the author to restore the text
      await remove('林小满');
      await signIn(backend, nickname);
      await runCloudFunc('wexaPostFeedDraft', {...text, feedId: id, operType: 'update', draftOperType: 'create'});
      const before = backend.db.getOrThrow('Feed', id);
      for (const privacy of [false, true]) {
        const again = runCloudFunc('wexaPostFeed', {...version, postType: 'fromDraft', privacy});
        await expect(again).rejects.toMatchObject(refused('该文章已被管理员删除'));
      }
      expect(backend.db.getOrThrow('Feed', id)).toEqual(before);
      expect((await runCloudFunc('wexaFetchFeedContent', {feedId: id})).draft?.title).toBe(text.title);
      await signIn(backend, '裴远山');
      expect((await runCloudFunc('wexaPostFeed', version)).feed.active).toBe(1);
    },
  );

  test('by an administrator stays deleted even if nobody else needed the article, and if it was private', async () => {
    await signIn(backend, '唐果');
    const {feed} = await runCloudFunc('wexaPostFeed', article);
    expect(await remove('裴远山', feed.objectId)).toMatchObject({isDestroy: false, feed: {active: 2}});
    backend.db.update('Feed', feed.objectId, {privacy: true});
    await signIn(backend, '唐果');
    const call = {feedId: feed.objectId, privacy: false as const, tags: [], ctrbTags: [], pubTime: 0};
    await expect(runCloudFunc('wexaUpdateFeed', call)).rejects.toMatchObject(refused('该文章已被管理员删除'));
  });

  test('by its author can’t be published again by an editor', async () => {
    backend.db.update('_User', idFromName('陆听潮'), {editorRole: 'Level3'});
    await remove('林小满');
    await signIn(backend, '陆听潮');
    await expect(runCloudFunc('wexaPostFeed', version)).rejects.toMatchObject(refused('此文章已被删除'));
  });
});

test('a request to contribute an article is hidden while the article’s text is deleted', async () => {
  const id = feedId('外婆的秤');
  const column = backend.db.getOrThrow('Group', groupId('海边来信'));
  const waits = () => requestsTo(backend.db, column).some(({status}) => status.content === id);
  await signIn(backend, '林小满');
  const again = {...article, ctrbTags: [target('interest', column.name)], operType: 'update' as const, feedId: id};
  await runCloudFunc('wexaPostFeed', again);
  const known = [waits()];
  await runCloudFunc('wexaDeleteFeed', {feedId: id, active: 2});
  known.push(waits());
  await runCloudFunc('wexaPostFeed', again);
  expect([...known, waits()]).toEqual([true, false, true]);
});

test('notices are listed among the articles of a class and can be stuck to the top, but aren’t ranked', async () => {
  await signIn(backend, '沈砚秋');
  const name = '初中2班';
  const id = groupId(name, '纸鹤中学');
  const ctrbTags = [`classSite_${id}_1_${name}`];
  const {feed} = await runCloudFunc('wexaPostFeed', {...article, category: 'noticeFeed', tags: ['通知'], ctrbTags});
  await runCloudFunc('wexaStickFeed', {feedId: feed.objectId, groupId: id});
  await signIn(backend, '林小满');
  const {data} = await runCloudFunc('wexaFetchGroupStickFeeds', {groupId: id});
  const {datas} = await runCloudFunc('wexaFetchContentFlowDatas', {type: 'GROUP_ORIGINAL', groupId: id});
  expect([data[0]?.feed.id, datas[0]?.feed.id]).toEqual([feed.objectId, feed.objectId]);
  const asked = {type: 'RANK_GROUP_ARTICLE', rule: 'rankByReplyTime', period: 'All', groupId: id} as const;
  expect(JSON.stringify(await runCloudFunc('wexaFetchRankDatas', asked))).not.toContain(feed.objectId);
});

test('an article that was removed from a school doesn’t return there when its author changes it', async () => {
  await signIn(backend, '唐果');
  const {feed} = await runCloudFunc('wexaPostFeed', article);
  const {objectId: id} = feed;
  expect(namesOf(id)).toEqual(['纸鹤中学']);
  await signIn(backend, '站长老周');
  const school = {groupId: groupId('纸鹤中学')};
  const taken = {feedId: id, ...school, groupInfo: school, inboxType: 'default'} as const;
  await runCloudFunc('wexaDeleteContributionByFeedId', taken);
  await signIn(backend, '唐果');
  await runCloudFunc('wexaUpdateFeedTags', {feedId: id, ctrbTags: []});
  await runCloudFunc('wexaPostFeed', {...article, operType: 'update', feedId: id});
  expect(namesOf(id)).toEqual([]);

  // after the school has accepted the article again, the author's changes don't remove it
  await signIn(backend, '站长老周');
  await runCloudFunc('wexaWrapContributeIntoGroups', {feedId: id, groups: [school]} as any);
  await signIn(backend, '唐果');
  await runCloudFunc('wexaUpdateFeedTags', {feedId: id, ctrbTags: []});
  expect(namesOf(id)).toEqual(['纸鹤中学']);
});

test.each(['wexaDeleteFeed', 'wexaDestroyFeed'] as const)(
  'an activity ends when %s deletes its announcement',
  async way => {
    const {objectId: id} = backend.db.getOrThrow('Group', groupId('厨房里的秘密'));
    const announcement = feedId('征稿：厨房里的秘密');
    await signIn(backend, '站长老周');
    await runCloudFunc(way, {feedId: announcement, creatorId: idFromName('叶知微'), active: 2} as any);
    const {status, endTime = ''} = backend.db.getOrThrow('Group', id);
    expect([status, endTime <= new Date().toISOString()]).toEqual(['expired', true]);
  },
);

test.each<[string, string, (feedId: string, articleId: string) => Promise<unknown>]>([
  ['recovers', '站长老周', (feedId, articleId) => runCloudFunc('wexaRecoverFeedVersion', {feedId, articleId})],
  [
    'publishes again',
    '叶知微',
    feedId => runCloudFunc('wexaPostFeed', {...article, operType: 'update', category: 'activityFeed', feedId}),
  ],
])('an activity continues when somebody %s its text', async (_does, nickname, restore) => {
  const announcement = backend.db.getOrThrow('Feed', feedId('征稿：厨房里的秘密'));
  const activity = () => {
    const {status, endTime} = backend.db.getOrThrow('Group', announcement.relatedActivity);
    return {status, endTime};
  };
  const before = activity();
  await signIn(backend, nickname);
  await runCloudFunc('wexaDeleteFeed', {feedId: announcement.objectId, active: 2});
  expect(activity().status).toBe('expired');
  await restore(announcement.objectId, announcement.article!);
  expect(activity()).toEqual(before);
});

test('an activity still counts an article whose text was deleted; a column neither lists nor counts it', async () => {
  const [column, contest] = [groupId('海边来信'), groupId('路上的十分钟')];
  const countsIn = async () => {
    const {datas} = await runCloudFunc('wexaFetchRankDatas', {type: 'RANK_GROUP', period: 'All', limit: 100} as any);
    const tags = (await runCloudFunc('wexaGetRecommendTags_v3_3', {tags: []} as any)) as any;
    const {baseInfo} = await runCloudFunc('wexaFetchActivityInfo', {groupId: contest});
    return [
      rawGroup({db: backend.db}, backend.db.getOrThrow('Group', column)).articCnt,
      tags.interestData.data.find(({objectId}: any) => objectId === column).articCnt,
      (datas as any[]).find(row => row.groupId === column).articleCnt,
      baseInfo.articCnt,
    ];
  };
  await signIn(backend, '站长老周');
  const before = await countsIn();
  const whole = (id: string) =>
    backend.db.find('Status', {group: id, type: 'postGroupFeed'}).find(({content}) => {
      const feed = backend.db.get('Feed', content);
      return feed?.active === 1 && !feed.privacy;
    })!.content;
  for (const group of [column, contest]) {
    await runCloudFunc('wexaDeleteFeed', {feedId: whole(group), active: 2});
  }
  expect(await countsIn()).toEqual([before[0] - 1, before[1] - 1, before[2] - 1, before[3]]);
});
