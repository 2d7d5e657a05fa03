import {createCacheableCall, createCloudCall} from '@/packages/common/cloud/calls';
import type {AnswerOf} from '@/packages/common/contract';
import type {ContributedFeed, PlatesOrActivities} from '@/packages/common/contract/activities';
import type {RawGroup} from '@/packages/common/contract/groupShapes';
import {type Plain, plain} from '@/packages/common/plain';
import {
  array,
  count,
  dictionary,
  object,
  parse,
  parseRequired,
  rowsOf,
  textOrEmpty,
  time,
} from '@/packages/common/schemas';
import {Article} from '../model/records/feed/Article';
import {Feed, type FeedFields} from '../model/records/feed/Feed';
import {ActivityInfo} from '../model/records/group/ActivityInfo';
import {Group} from '../model/records/group/Group';
import {distinctUsers} from './parts';

const plainGroups = (groups: RawGroup[] | undefined) => rowsOf(groups ?? []).map(Group.parseGroupPureObject);

export const fetchPlateList = createCacheableCall('wexaFetchPlateList_v3_0');
export const fetchRecommendPlates = createCacheableCall('wexaGetRecommendPlates');
export const fetchActivityList = createCacheableCall('wexaFetchActivityList_v3_3');

type Categories = AnswerOf<'wexaFetchPlateList_v3_0'>['plateList'];

const categories = dictionary(
  object<Categories[string]>({
    name: textOrEmpty,
    datas: array(object<Categories[string]['datas'][number]>({groupId: textOrEmpty, plateName: textOrEmpty})),
  }),
);

export const parseIncomingPlates = ({groupList, plateList}: Partial<AnswerOf<'wexaFetchPlateList_v3_0'>>) => ({
  groupList: plainGroups(groupList),
  plateList: parseRequired(categories, plateList),
});

/** Schema of a list of plates or activities. */
export const plates = array(object<{groupId: string}>({groupId: textOrEmpty}));

export const parseIncomingPlatesOrActivities = ({groupList, plateList}: Partial<PlatesOrActivities>) => ({
  groupList: plainGroups(groupList),
  plateList: parseRequired(plates, plateList),
});

export const fetchActivityInfo = createCacheableCall('wexaFetchActivityInfo');

/**
 * `relatedFeed` is the announcement, `relatedArticle` its text, `publicFeed` the published results. Each may be
 * missing.
 */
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

export const fetchActivityFeeds = createCacheableCall('wexaFetchActivityFeeds');

export function parseIncomingActivityFeeds(answer: AnswerOf<'wexaFetchActivityFeeds'>) {
  const rows = rowsOf(answer.datas).map(row => ({row, feed: Feed.parseFeedPureObj(row)}));
  const known = rows.filter(({feed}) => feed.id);
  return {
    feedInfoList: known.map(({row, feed}) => ({feed, contributedAt: time.read(row.contributedAt)})),
    userList: distinctUsers(known.map(({row}) => row.creator)).map(user => ({user, detail: user.detail})),
    totalCnt: parse(count, answer.totalCnt),
    ctrbUserCnt: parse(count, answer.ctrbUserCnt),
  };
}

export const fetchMyContribute = createCacheableCall('wexaFetchMyContributeList');

const contribution = ({contributedAt, ...feed}: ContributedFeed) => ({
  ...plain<Plain<FeedFields>>(Feed.fromCloudFuncResult(feed)),
  id: parseRequired(textOrEmpty, feed.id),
  contributedAt: time.read(contributedAt),
});

export const parseMyContributions = ({feedList, totalCnt}: AnswerOf<'wexaFetchMyContributeList'>) => ({
  feedList: rowsOf(feedList).map(contribution),
  totalCnt: parse(count, totalCnt),
});

export const fetchUserActivities = createCacheableCall('wexaFetchUserActivities');

export function parseIncomingUserActivities({data, totalCnt}: AnswerOf<'wexaFetchUserActivities'>) {
  const groups = rowsOf(data).map(Group.parseGroupPureObject);
  return {
    groups,
    groupIds: groups.flatMap(({id}) => id ?? []),
    length: groups.length,
    totalCnt: parse(count, totalCnt),
  };
}

export const updateActivityDetail = createCloudCall('wexaUpdateGroupActivityInfo');
export const deleteActivity = createCloudCall('wexaDeleteActivity');

export const parseIncomingActivityRelatedFeed = ({feed}: AnswerOf<'wexaDeleteFeed'>) => Feed.parseFeedPureObj(feed);
export const deleteActivityRelatedFeed = createCloudCall('wexaDeleteFeed', parseIncomingActivityRelatedFeed);
