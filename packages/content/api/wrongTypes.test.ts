/** @jest-environment node */
import AV from 'leancloud-storage/core';
import type {Backend} from '@/backend/backend';
import {idFromName} from '@/backend/ids';
import {applyToJoin} from '@/backend/notices/applications';
import {feedId} from '@/backend/seeds/articles';
import {groupId} from '@/backend/seeds/groups';
import {createTestBackend, signIn} from '@/backend/testBackend.fixture';
import {runCloudFunc} from '@/packages/common/cloud/run';
import {damagedCopies, typeMismatch} from '@/packages/common/damaged.fixture';
import * as profile from '@/packages/user/api/profile';
import * as users from '@/packages/user/api/socialApis';
import '@/packages/user';
import {Corpus} from '../model/records/corpus';
import {CommentRank, ReviewRank} from '../model/records/feed/ranks';
import {ActivityInfo} from '../model/records/group/ActivityInfo';
import {Group} from '../model/records/group/Group';
import {GroupNotice} from '../model/records/group/GroupNotice';
import {SchoolInfo} from '../model/records/group/SchoolInfo';
import {StarSchool} from '../model/records/group/StarSchool';
import {SysBroad} from '../model/records/sysBroad';
import * as activities from './activities';
import * as applies from './applies';
import * as comments from './comments';
import * as contents from './contentLists';
import * as contributions from './contributions';
import * as corpora from './corpora';
import * as gifts from './feedGifts';
import * as lists from './feedLists';
import * as management from './feedManagement';
import * as reactions from './feedReactions';
import * as reading from './feedReading';
import * as searches from './feedSearches';
import * as groups from './groupLists';
import * as making from './groupMaking';
import * as notices from './groupNotices';
import * as people from './groupPeople';
import * as schools from './schoolPages';
import * as broadcasts from './sysBroad';

const userId = idFromName('林小满');
const feed = {feedId: feedId('外婆的秤')};
const column = {groupId: groupId('海边来信')};
const classSite = groupId('初中2班', '纸鹤中学');
const corpusId = idFromName('corpus:声音收集册');
/** A column of 林小满 that has open requests. */
const columnWithRequests = {groupId: groupId('抽屉里的小诗')};
const school = {groupId: groupId('纸鹤中学')};
const activity = {groupId: groupId('这一年我最喜欢的一篇')};
const page = {userId, page: 0, limit: 3};
const onFeed = {parentInfo: {id: feed.feedId, type: 'feed'}} as const;
const before = {userId, pageSize: 3, maxTime: '2999-01-01'};

const commentWithReplies = idFromName('comment:如果这班地铁真的开，你们会带什么上车？');

let backend: Backend;
const accountOf = () => backend.db.getOrThrow('Group', column.groupId).abstUser;
const tipped = () => ({feedId: backend.db.find('Reward')[0].feed});

/** Functions that parse a response. Add new ones here. */
const calls: {[name: string]: () => Promise<unknown>} = {
  postComment: () =>
    comments.postComment({...onFeed, commentInfo: {text: '好', abstract: '好', parentType: 'feed', atUsers: []}}),
  fetchCommentsByParent: async () =>
    comments.parseIncomingCommentsByParent(await comments.fetchCommentsByParent(onFeed), onFeed),
  batchedFetchSubComments: () =>
    comments.batchedFetchSubComments({parentInfoList: [{id: commentWithReplies, type: 'comment'}], subCommentCount: 3}),
  fetchCommentParentDetailInfo: () => comments.fetchCommentParentDetailInfo(onFeed),
  fetchFeedComments: async () => comments.parseIncomingFeedComments(await comments.fetchFeedComments(feed), feed),
  'a single comment': () => comments.fetchCommentOrReviewById({id: commentWithReplies, type: 'comment'}),
  'a single review': () =>
    comments.fetchCommentOrReviewById({id: idFromName('review:沈砚秋:外婆的秤'), type: 'review'}),
  fetchMixedCommentsByParent: async () =>
    comments.parseIncomingMixedComments(await comments.fetchMixedCommentsByParent(onFeed)),
  fetchSubComments: () => comments.fetchSubComments({commentId: commentWithReplies}),
  fetchFeedHisArticles: () => management.fetchFeedHisArticles(feed),
  fetchFeedDeluxeLikeCountDetail: () => gifts.fetchFeedDeluxeLikeCountDetail(feed),
  fetchFeedDeluxeLikeDetails: () => gifts.fetchFeedDeluxeLikeDetails(feed),
  fetchFeedRewardRecord: () => gifts.fetchFeedRewardRecord(tipped()),
  fetchUserFavFeeds: () => lists.fetchUserFavFeeds(page),
  fetchPrivacyFeeds: () => lists.fetchPrivacyFeeds(page),
  fetchUserFeeds: async () => lists.parseIncomingUserFeeds(await lists.fetchUserFeeds(page)),
  fetchUserSocialStatuses: () => lists.fetchUserSocialStatuses({userId: accountOf(), inboxType: 'default', count: 3}),
  fetchFeedContent: async () => reading.parseIncomingFeedContent(await reading.fetchFeedContent(feed)),
  fetchFeedContentSimple: async () =>
    reading.parseIncomingFeedContentSimple(await reading.fetchFeedContentSimple(feed)),
  fetchFeedReviews: async () =>
    reading.parseIncomingFeedReviews(await reading.fetchFeedReviews({...feed, articleRequired: true})),
  fetchFeedContributeGroups: () => reading.fetchFeedContributeGroups(feed),
  getAllReviews: () => reading.getAllReviews({}),
  postDeluxeLike: () => reactions.postDeluxeLike({feedId: feedId('修月亮的人'), gift: 'heart'}),
  repostFeed: () => reactions.repostFeed({...feed, message: '好', syncToCommentFlag: false, atUsers: []}),
  postLike: () => reactions.postLike({parentId: feed.feedId, parentType: 'feed'}),
  searchWithFeed: () => searches.searchWithFeed({searchKey: '的', pageSize: 3}),
  searchWithGroup: () => searches.searchWithGroup({searchKey: '', pageSize: 3}),
  searchUserFeedsForContribution: () => searches.searchUserFeedsForContribution({...page, ...column, searchKey: ''}),
  searchFeedsForHomeworkSubmit: () => searches.searchFeedsForHomeworkSubmit({...page, dataType: 'publicFeed'}),
  searchFeedsWithinGroup: () => searches.searchFeedsWithinGroup({...page, searchKey: ''}),
  fetchFeedBankCategories: () => searches.fetchFeedBankCategories({}),
  fetchFeedBankCategoryTags: () => searches.fetchFeedBankCategoryTags({}),
  fetchRankDatas: async () =>
    contents.parseListRows((await contents.fetchRankDatas({type: 'RANK_ARTICLE', limit: 3})).datas),
  'fetchRankDatas of people': async () =>
    contents.parseListRows((await contents.fetchRankDatas({type: 'RANK_USER', limit: 3})).datas),
  fetchGroupStickFeeds: async () =>
    contents.parseListRows((await contents.fetchGroupStickFeeds({groupId: groupId('成长习作')})).data),
  fetchFolloweeStatus: () => contents.fetchFolloweeStatus({userId}),
  fetchSysBroadList: () => broadcasts.fetchSysBroadList({}),

  fetchTaggedGroups: () => groups.fetchTaggedGroups({}),
  fetchPlateGroupsByTag: () => groups.fetchPlateGroupsByTag({tag: '诗歌'}),
  fetchRelatedGroupsForPlate: () =>
    groups.fetchRelatedGroupsForPlate({groupId: groupId('成长习作'), groupType: 'interest'}),
  fetchGroupsByIdList: () => groups.fetchGroupsByIdList({groupIds: [column.groupId]}),
  fetchFollowedGroupsByType: () => groups.fetchFollowedGroupsByType({userId, groupType: 'interest'}),
  fetchLatestGroupsByType: () => groups.fetchLatestGroupsByType({page: 0, limit: 3, groupType: 'interest'}),
  fetchRecommendGroupsByType: async () =>
    groups.parseIncomingRecommendGroups(await groups.fetchRecommendGroupsByType({groupType: 'interest'})),
  fetchHotGroupsByType: async () =>
    groups.parseIncomingHotGroups(await groups.fetchHotGroupsByType({page: 0, limit: 3, groupType: 'interest'})),

  fetchCorpusInfo: () => corpora.fetchCorpusInfo({corpusId}),
  fetchCorpusesByParentId: () => corpora.fetchCorpusesByParentId({parentId: classSite, type: 'group', limit: 3}),
  fetchGroupHomeworkFeeds: () => corpora.fetchGroupHomeworkFeeds({groupId: classSite, limit: 3}),
  fetchTopicCorpusUserDatas: () => corpora.fetchTopicCorpusUserDatas({corpusId}),
  fetchUserGroupHomeworkFeeds: () => corpora.fetchUserGroupHomeworkFeeds({userId, groupId: classSite, limit: 3}),
  fetchContributeApplies: () => applies.fetchContributeApplies(columnWithRequests),
  fetchUserProcessList: () => {
    applyToJoin(
      backend.db,
      backend.db.getOrThrow('Group', columnWithRequests.groupId),
      backend.db.getOrThrow('_User', idFromName('唐果')),
    );
    return applies.fetchUserProcessList({userId, ...columnWithRequests, processType: 'applyJoinGroup'});
  },
  fetchGroupProcessCounts: () => applies.fetchGroupProcessCounts(columnWithRequests),
  fetchGroupContributeFeeds: () => contributions.fetchGroupContributeFeeds(columnWithRequests),
  fetchGroupWhichCanManage: () => contributions.fetchGroupWhichCanManage({userId}),
  fetchRecGroupStatus: async () => {
    const {abstUser} = backend.db.getOrThrow('Group', groupId('成长习作'));
    const asked = {userId: abstUser, inboxType: 'recommendGroups', count: 2};
    return contributions.parseIncomingRecGroupStatus(await contributions.fetchRecGroupStatus(asked));
  },
  checkFeedIsRecommendedIntoGroup: () =>
    contributions.checkFeedIsRecommendedIntoGroup({...feed, ...columnWithRequests}),
  createGroup: () => making.createGroup({groupInfo: {subType: 'interest', name: '窗台植物'}}),
  joinGroupViaInviteCode: () => making.joinGroupViaInviteCode({inviteCode: 'CR1H'}),
  fetchGroupDetail: async () => making.parseIncomingGroupDetail(await making.fetchGroupDetail(column)),
  fetchGroupMembers: async () => people.parseIncomingGroupMembers(await people.fetchGroupMembers(column)),
  searchGroupUsers: () => people.searchGroupUsers({...column, searchKey: ''}),
  fetchGroupSpecialMembers: () => people.fetchGroupSpecialMembers(column),
  fetchSchoolfellow: () => people.fetchSchoolfellow({groupId: groupId('纸鹤中学')}),
  fetchGroupPublishUserList: () => people.fetchGroupPublishUserList(column),

  fetchPlateList: async () => activities.parseIncomingPlates(await activities.fetchPlateList({})),
  fetchActivityList: async () =>
    activities.parseIncomingPlatesOrActivities(await activities.fetchActivityList({count: 10})),
  fetchActivityInfo: async () => activities.parseIncomingActivityInfo(await activities.fetchActivityInfo(activity)),
  fetchActivityFeeds: async () =>
    activities.parseIncomingActivityFeeds(await activities.fetchActivityFeeds({...activity, count: 10})),
  fetchMyContribute: async () => activities.parseMyContributions(await activities.fetchMyContribute(activity)),
  fetchUserActivities: async () =>
    activities.parseIncomingUserActivities(await activities.fetchUserActivities({userId})),
  fetchGroupNotice: () => notices.fetchGroupNotice({groupId: groupId('初中2班', '纸鹤中学')}),
  fetchGroupNoticeFeeds: () => notices.fetchGroupNoticeFeeds({groupId: groupId('初中2班', '纸鹤中学')}),
  fetchStarSchoolList: () => schools.fetchStarSchoolList({type: 'starSchool'}),
  searchSchoolGroup: () => schools.searchSchoolGroup({searchKey: '纸鹤'}),
  fetchSchoolSquareBanners: () => schools.fetchSchoolSquareBanners({useType: 'schoolSubsite', ...school}),
  fetchRecommendTeachers: () => schools.fetchRecommendTeachers(school),
  fetchGroupStatRankList: async () =>
    schools.parseIncomingGroupStatDataRankList(await schools.fetchStatDataRankList({groupType: 'campus'})),
  fetchGroupLiveNessInfo: () => schools.fetchGroupLiveNessInfo(school),

  fetchUserFollowers: () => users.fetchUserFollowers(page),
  fetchUserFolloweeList: () => users.fetchUserFolloweeList({userId}),
  fetchUserFollowStatus: () => users.fetchUserFollowStatus({targetUserIds: [idFromName('唐果')], type: 'user'}),
  searchUsersAndStore: () => users.searchUsersAndStore({searchKey: '小'}),
  searchWithUser: () => users.searchWithUser({searchKey: '小'}),
  fetchUserEducationRecord: () => users.fetchUserEducationRecord({userId}),
  fetchUserIntegralDetails: () => users.fetchUserIntegralDetails({userId, count: 3}),
  fetchTermStars: () => users.fetchTermStars({page: 0}),
  fetchStatDataRankList: async () =>
    users.parseIncomingUserStatDataRankList(await users.fetchStatDataRankList({limit: 3})),
  fetchUserComments: () => users.fetchUserComments(before),
  fetchUserProfileCounts: () => users.fetchUserProfileCounts({userId}),
  fetchUserMedal: () => users.fetchUserMedal({userId}),
  fetchUserAchvDatas: () => users.fetchUserAchvDatas({userId}),
  fetchUserWallet: () => users.fetchUserWallet({userId}),
  fetchUserPermissions: () => profile.fetchUserPermissions({userId}),
  fetchUserInviteCode: () => profile.fetchUserInviteCode({userId}),
  fetchUserInviteRecords: () => profile.fetchUserInviteRecords({userId}),

  // Records that no function above creates.
  Group: async () => Group.fromCloudFuncResult(await runCloudFunc('wexaGetGroupInfo_2', column)),
  'rows of groups': async () =>
    (await runCloudFunc('wexaFetchGroupsByIdList', {groupIds: [column.groupId]})).map(Group.parseGroupPureObject),
  SchoolInfo: async () => {
    const {mySchoolInfo} = await runCloudFunc('wexaFetchCampusSquareAchvData', {groupId: groupId('纸鹤中学')});
    return SchoolInfo.parseAsImmutable(mySchoolInfo.schoolInfo);
  },
  StarSchool: async () => {
    const {starList} = await runCloudFunc('wexaFetchTermStars', {type: 'starSchool'});
    return starList.map(({star}) => StarSchool.fromCloudFuncResult(star as object));
  },
  ReviewRank: async () =>
    (await runCloudFunc('wexaFetchFindRankAchvData', {})).data.reviewRankList.map(ReviewRank.assignObj),
  CommentRank: async () =>
    (await runCloudFunc('wexaFetchFindRankAchvData', {})).data.commentRankList.map(CommentRank.assignObj),
};

const time = '2026-01-01T00:00:00.000Z';

/** Parsers that are tested with a response written here. */
const parsers: [name: string, parse: (answer: any) => unknown, answer: object][] = [
  [
    'Corpus',
    Corpus.parseAsImmutable,
    {objectId: 'c1', name: '春天', parent: 'g1', articleCnt: 3, contributors: [{userId: 'u1'}], createdAt: time},
  ],
  [
    'ActivityInfo',
    ActivityInfo.parseAsPureObject,
    {
      groupId: 'a1',
      joinCnt: 3,
      status: 'activated',
      introHtml: '<p>写春天</p>',
      isGlobal: true,
      activityType: {type: 'leaving_message', label: '短评留言'},
      judges: [{judgeUserDetail: {school: '纸鹤中学'}, judgeIntro: '诗人'}],
      relatedFeed: {objectId: 'f1', ctrbTags: ['classSite_g1_1_A']},
    },
  ],
  [
    'GroupNotice',
    GroupNotice.fromCloudFuncResult,
    {objectId: 'n1', title: '停课', content: '明天停课', creator: {objectId: 'u1', nickname: '小满'}, createdAt: time},
  ],
  ['SysBroad', SysBroad.fromCloundFunResultForList, {msgId: 'm1', from: 'u1', data: '明天停课', timestamp: 1000}],
];

/** Fields with users are skipped: they are parsed later, by the user package. */
const PEOPLE = ['userList', 'users', 'creator', 'creatorDetail', 'creators', 'groupCreator', 'teacher'];

const plainly = (value: unknown) => JSON.parse(JSON.stringify(value));

/**
 * Damages each part of a response in turn, and returns all parts of the results that have a wrong type. `read` may also
 * throw.
 */
async function faultsOf(read: (answer: any) => unknown, answer: unknown): Promise<unknown[]> {
  const good = plainly(await read(answer));
  // with an empty result the test would prove nothing
  expect(JSON.stringify(good)).toMatch(/[:[]("[^"]|[1-9]|true)/);
  const faults = new Set<unknown>();
  for (const wrong of damagedCopies(answer)) {
    const result = await Promise.resolve(wrong)
      .then(read)
      .then(plainly, () => undefined);
    faults.add(typeMismatch(result, good, PEOPLE));
  }
  return [...faults].filter(Boolean);
}

beforeAll(async () => {
  backend = await createTestBackend();
  await signIn(backend, '林小满');
});
afterEach(() => jest.restoreAllMocks());

test.each(Object.entries(calls))(
  '%s returns no value of a wrong type, even from a damaged response',
  async (_name, call) => {
    const run = jest.spyOn(AV.Cloud, 'run');
    await call();
    const answer = await run.mock.results.at(-1)?.value;
    const read = (given: any) => {
      run.mockResolvedValue(given);
      return call();
    };
    expect(await faultsOf(read, answer)).toEqual([]);
  },
);

test.each(parsers)(
  'the parser of %s returns no value of a wrong type, even from a damaged response',
  async (_name, parse, answer) => {
    expect(await faultsOf(parse, answer)).toEqual([]);
  },
);
