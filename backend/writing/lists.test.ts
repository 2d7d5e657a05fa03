/** @jest-environment node */
import {runCloudFunc} from '@/packages/common/cloud/run';
import type {Backend} from '../backend';
import {idFromName} from '../ids';
import {feedId, publish} from '../seeds/articles';
import {groupId} from '../seeds/groups';
import {createTestBackend, signIn} from '../testBackend.fixture';
import {publishedIssues} from './dailies';
import {isAuthorInCategory} from './rankLists';
import {removeGroup} from './removal';

let backend: Backend;

beforeEach(async () => {
  backend = await createTestBackend();
});

test('the ranking board shows the first of each weekly ranking', async () => {
  const week = async (type: 'RANK_ARTICLE' | 'RANK_REVIEW' | 'RANK_COMMENT', rule: string) =>
    (await runCloudFunc('wexaFetchRankDatas', {type, rule, period: 'weekly'})).datas as any[];
  const [bestReview, review] = await week('RANK_REVIEW', '');
  const [bestComment, comment] = await week('RANK_COMMENT', '');
  const now = new Date().toISOString();
  backend.db.update('Review', review.reviewId, {pubTime: now});
  backend.db.create('Comment', {
    ...backend.db.getOrThrow('Comment', comment.commentId),
    objectId: 'today',
    createdAt: now,
  });
  backend.db.create('Like', {parent: 'today', user: idFromName('许多多')});

  const {data} = await runCloudFunc('wexaFetchFindRankAchvData', {});
  for (const rule of ['rankByCommentCount', 'rankByReadCount', 'rankByLikeDegree', 'rankByStarCount'] as const) {
    const best = (await week('RANK_ARTICLE', rule)).slice(0, 3);
    expect([rule, data[rule].map(({feed}) => feed.id)]).toEqual([rule, best.map(({feedId}) => feedId)]);
  }
  expect(data.reviewRankList).toMatchObject([{reviewId: bestReview.reviewId}]);
  expect(data.commentRankList).toMatchObject([{commentId: bestComment.commentId}]);
});

test.each([
  ['normal', '初一', 'JuniorMiddle'],
  ['normal', '高中', 'SeniorHigh'],
  ['normal', '小学', undefined],
  ['parent', '', 'Other'],
  ['other', '高三', 'Other'],
  ['teacher', '', 'Teacher'],
  ['sysAdmin', '', undefined],
] as const)('an author of type %s in grade "%s" is ranked in the category %s', (type, grade, category) => {
  const {db} = backend;
  const feed = db.getOrThrow('Feed', feedId('外婆的秤'));
  const {detail} = db.update('_User', feed.creator, {type});
  db.update('UserDetail', detail, {grade});
  const categories = ['JuniorMiddle', 'SeniorHigh', 'Teacher', 'Other'] as const;
  expect(categories.filter(one => isAuthorInCategory({db}, feed, one))).toEqual(category ? [category] : []);
});

test('authors find their own articles by the first words of the text; popular columns are listed first', async () => {
  const userId = idFromName('唐果');
  await signIn(backend, '唐果');
  const {abstract, title} = backend.db
    .find('Feed', {creator: userId})
    .find(feed => feed.title && feed.active === 1 && !feed.privacy)!;
  const searchKey = abstract.replace(title, '').slice(0, 8);
  const found = await runCloudFunc('wexaSearchFeedsForHomeworkSubmit', {userId, searchKey, dataType: 'publicFeed'});
  expect(found.datas.map(feed => feed.title)).toContain(title);
  const {interestData} = await runCloudFunc('wexaGetRecommendTags_v3_3', {tags: []});
  const followers = interestData!.data.map(({objectId}) => backend.db.count('GroupFollow', {group: objectId}));
  expect(followers).toEqual([...followers].sort((one, other) => other - one));
});

test('`totalSocialCount` includes only reviews and comments', async () => {
  const {feedList} = await runCloudFunc('wexaFetchBankCategoryFeeds', {
    category: 'all',
    searchKey: '外婆的秤',
    searchType: 'title',
  });
  const [{likeCount, reviewCount, totalCommentCount, totalSocialCount}] = feedList;
  expect(likeCount).toBeGreaterThan(0);
  expect(totalSocialCount).toBe(reviewCount + totalCommentCount);
});

test('the recommendations show no group without articles', async () => {
  const blocks = (await runCloudFunc('wexaFetchFindHomeRecommendData', {})).data;
  const ids = blocks.map(block => block.groupId);
  expect(ids).toContain(groupId('成长习作'));
  expect(ids).not.toContain(groupId('好文转载'));
});

test('the groups of an article are those that its author has selected, without the school', async () => {
  const {datas} = await runCloudFunc('wexaFetchFeedContributeGroups', {feedId: feedId('外婆的秤')});
  const kinds = datas.map(({groupSubType}) => groupSubType);
  expect(kinds).toContain('plate');
  expect(kinds).not.toContain('campus');
});

test('an author can contribute articles and announcements of activities, but no notices', async () => {
  const userId = idFromName('叶知微');
  await signIn(backend, '叶知微');
  const asked = {userId, groupId: groupId('海边来信'), feedType: 'article', searchKey: '', pageSize: 100} as const;
  const {datas} = await runCloudFunc('wexaSearchUserFeedsForContribution', {...asked, page: 0});
  const kinds = datas.map(({feed}) => feed.category);
  expect(kinds).toContain('activityFeed');
  expect(kinds).not.toContain('noticeFeed');
});

test('a search in the library ignores upper and lower case', async () => {
  publish(backend.db, {title: '字母 C 的高中生', by: '许多多', text: '他背到了 D。', tags: []}, '成长习作', 1);
  backend.db.update('_User', idFromName('许多多'), {nickname: 'Duoduo'});
  for (const [searchType, searchKey] of [
    ['title', '字母 c'],
    ['author', 'DUODUO'],
  ] as const) {
    const {feedList} = await runCloudFunc('wexaFetchBankCategoryFeeds', {category: 'all', searchKey, searchType});
    expect(feedList.map(({title}) => title)).toContain('字母 C 的高中生');
  }
});

test('a daily issue leaves out a column that was deleted', async () => {
  const [{objectId: reportId}] = publishedIssues(backend.db);
  const columns = async () => {
    const {dailyReport} = await runCloudFunc('wexaFetchDailyReportDetail', {reportId});
    return dailyReport.content.flatMap(card => (card.type === 2 ? card.columnId : []));
  };
  const [featured] = await columns();
  removeGroup(backend.db, backend.db.getOrThrow('Group', featured));
  expect(await columns()).toEqual([]);
});
