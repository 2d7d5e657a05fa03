import {calling, reading} from '@/packages/common/cloud/calls';
import type {AnswerOf} from '@/packages/common/contract';
import type {ContributedFeed, PlatesOrActivities} from '@/packages/common/contract/activities';
import type {RawGroup} from '@/packages/common/contract/groupShapes';
import {array, byKey, count, need, object, rowsOf, take, time, words} from '@/packages/common/kinds';
import {type Plain, plain} from '@/packages/common/plain';
import {Article} from '../model/records/feed/Article';
import {Feed, type FeedFields} from '../model/records/feed/Feed';
import {ActivityInfo} from '../model/records/group/ActivityInfo';
import {Group} from '../model/records/group/Group';
import {distinctUsers} from './parts';

const plainGroups = (groups: RawGroup[] | undefined) => rowsOf(groups ?? []).map(Group.parseGroupPureObject);

export const fetchPlateList = reading('wexaFetchPlateList_v3_0');
export const fetchRecommendPlates = reading('wexaGetRecommendPlates');
export const fetchActivityList = reading('wexaFetchActivityList_v3_3');

type Categories = AnswerOf<'wexaFetchPlateList_v3_0'>['plateList'];

const categories = byKey(
  object<Categories[string]>({
    name: words,
    datas: array(object<Categories[string]['datas'][number]>({groupId: words, plateName: words})),
  }),
);

export const parseIncomingPlates = ({groupList, plateList}: Partial<AnswerOf<'wexaFetchPlateList_v3_0'>>) => ({
  groupList: plainGroups(groupList),
  plateList: need(categories, plateList),
});

export const plates = array(object<{groupId: string}>({groupId: words}));

export const parseIncomingPlatesOrActivities = ({groupList, plateList}: Partial<PlatesOrActivities>) => ({
  groupList: plainGroups(groupList),
  plateList: need(plates, plateList),
});

export const fetchActivityInfo = reading('wexaFetchActivityInfo');

/** The activity with its announcement and its published results, as far as it has them. */
export function parseIncomingActivityInfo({baseInfo, detailInfo}: AnswerOf<'wexaFetchActivityInfo'>) {
  const {relatedFeed, publicFeed, article} = detailInfo;
  return {
    group: Group.parseGroupPureObject(baseInfo),
    activityInfo: ActivityInfo.parseAsPureObject(detailInfo),
    groupCreator: baseInfo.creator,
    ...(relatedFeed && {relatedFeed: Feed.fromCloudFuncResult(relatedFeed)}),
    ...(publicFeed && {publicFeed: Feed.fromCloudFuncResult(publicFeed)}),
    ...(article && {relatedArticle: Article.fromCloudFuncResult(article)}),
  };
}

export const fetchActivityFeeds = reading('wexaFetchActivityFeeds');

export function parseIncomingActivityFeeds(answer: AnswerOf<'wexaFetchActivityFeeds'>) {
  const rows = rowsOf(answer.datas).map(row => ({row, feed: Feed.parseFeedPureObj(row)}));
  const known = rows.filter(({feed}) => feed.id);
  return {
    feedInfoList: known.map(({row, feed}) => ({feed, contributedAt: time.read(row.contributedAt)})),
    userList: distinctUsers(known.map(({row}) => row.creator)).map(user => ({user, detail: user.detail})),
    totalCnt: take(count, answer.totalCnt),
    ctrbUserCnt: take(count, answer.ctrbUserCnt),
  };
}

export const fetchMyContribute = reading('wexaFetchMyContributeList');

const contribution = ({contributedAt, ...feed}: ContributedFeed) => ({
  ...plain<Plain<FeedFields>>(Feed.fromCloudFuncResult(feed)),
  id: need(words, feed.id),
  contributedAt: time.read(contributedAt),
});

export const parseMyContributions = ({feedList, totalCnt}: AnswerOf<'wexaFetchMyContributeList'>) => ({
  feedList: rowsOf(feedList).map(contribution),
  totalCnt: take(count, totalCnt),
});

export const fetchUserActivities = reading('wexaFetchUserActivities');

export function parseIncomingUserActivities({data, totalCnt}: AnswerOf<'wexaFetchUserActivities'>) {
  const groups = rowsOf(data).map(Group.parseGroupPureObject);
  return {
    groups,
    groupIds: groups.flatMap(({id}) => id ?? []),
    length: groups.length,
    totalCnt: take(count, totalCnt),
  };
}

export const updateActivityDetail = calling('wexaUpdateGroupActivityInfo');
export const deleteActivity = calling('wexaDeleteActivity');

export const parseIncomingActivityRelatedFeed = ({feed}: AnswerOf<'wexaDeleteFeed'>) => Feed.parseFeedPureObj(feed);
export const deleteActivityRelatedFeed = calling('wexaDeleteFeed', parseIncomingActivityRelatedFeed);
