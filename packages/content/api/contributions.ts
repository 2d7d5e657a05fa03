import {createCacheableCall, createCloudCall} from '@/packages/common/cloud/calls';
import {library} from '@/packages/common/cloud/library';
import type {AnswerOf, ParamsOf} from '@/packages/common/contract';
import type {RecommendedGroupRow} from '@/packages/common/contract/contributions';
import type {RawGroup} from '@/packages/common/contract/groupShapes';
import {
  anything,
  array,
  count,
  flag,
  number,
  object,
  parse,
  parseRequired,
  rowsOf,
  text,
  textOrEmpty,
  texts,
  timeOrEmpty,
} from '@/packages/common/schemas';
import {Corpus} from '../model/records/corpus';
import {Feed} from '../model/records/feed/Feed';
import {Status} from '../model/records/feed/Status';
import {Group} from '../model/records/group/Group';
import {parseStrippedGroup} from './groupLists';
import {distinctUsers, membersByGroup, parseParts, parseStatusRow} from './parts';
import {requireSuccess} from './refusals';

/** A status made on the device, because the response contains only its id. */
function ownStatus(fields: {[field in 'id' | 'content' | 'type' | 'inboxType']: string} & Partial<Status>): Status {
  const now = new Date().toISOString();
  return new Status({...fields, createdAt: now, updatedAt: now});
}

/** The response contains only the status of the last group. */
export const contributeArticleIntoGroups = createCloudCall('wexaWrapContributeIntoGroups', (answer, params) => {
  const statusId = parseRequired(textOrEmpty, requireSuccess(answer).statusId);
  const {groupId, groupUserId} = params.groups.at(-1) ?? {};
  const status = ownStatus({
    id: statusId,
    content: params.feedId,
    type: 'postGroupFeed',
    inboxType: 'default',
    group: groupId,
    source: groupUserId,
    contributor: params.currentUserId,
  });
  return {
    statusIds: [statusId],
    addStatusParams: {userId: groupUserId ?? '', inboxType: 'default', feedType: 'article'},
    statuses: [{status}],
  };
});

export const contributeAllArticleIntoGroups = createCloudCall('wexaContriUserArticlesIntoGroup', requireSuccess);

export const fetchGroupContributeFeeds = createCacheableCall('wexaFetchGroupContributeFeeds', answer =>
  rowsOf(answer).map(row => ({...Feed.parseFeedPureObj(row), contributeTime: parse(timeOrEmpty, row.contributeTime)})),
);
export const moveFeedIntoOtherGroup = createCloudCall('wexaMoveFeedIntoOtherGroup', requireSuccess);
export const clearUserGroupArticle = createCloudCall('wexaClearUserGroupArticle', requireSuccess);
export const fetchUserGroupRelationRecord = createCloudCall('wexaGetUserGroupRelationRecord');

/** Older backends return no `statusIds`. */
const endedOf = (answer: {statusIds?: string[]}) => ({statusIds: parse(texts, requireSuccess(answer).statusIds)});

export const deleteContributions = createCloudCall('wexaDeleteContributions', requireSuccess);
export const deleteContributionByFeedId = createCloudCall('wexaDeleteContributionByFeedId', endedOf);
export const deleteContributionFromCorpusByFeedId = createCloudCall('wexaDeleteCorpusContribution', answer => ({
  corpusInfo: Corpus.parseAsPureObject(requireSuccess(answer).corpus),
}));

// articles that a group recommends
const recommendation = object<AnswerOf<'wexaContributeIntoRecommendation'>>({
  code: count,
  statusId: text,
  metadataId: text,
});

export const contributionIntoRecommendation = createCloudCall('wexaContributeIntoRecommendation', answer =>
  parseRequired(recommendation, answer),
);

const permission = object<AnswerOf<'wexaCheckFeedIsRecommendedIntoGroup'>>({code: count, msg: text});

export const checkFeedIsRecommendedIntoGroup = createCloudCall('wexaCheckFeedIsRecommendedIntoGroup', answer =>
  parseRequired(permission, answer),
);

/** Not through `runCloudFunc`: this function gets no common parameters such as `version`. */
export async function updateOrDeleteRecommendMsg(params: ParamsOf<'wexaUpdateOrDeleteRecommendMsg'>) {
  const {feedId, groupId, metadataId, recommendMsg, repostFlag} = params;
  const AV = await library();
  const answer = await AV.Cloud.run('wexaUpdateOrDeleteRecommendMsg', {
    feedId,
    groupId,
    metadataId,
    recommendMsg,
    ...(repostFlag !== undefined && {repostFlag}),
  });
  return parseRequired(object<{code: number}>({code: count}), answer);
}

// groups that a plate recommends
export const recGroupIntoThisGroup = createCloudCall('wexaRecommendGroupIntoThisGroup', (answer, params) => {
  const statusId = text.read(requireSuccess(answer).statusId);
  if (!statusId) return {statusList: [], statusIds: []};
  const {groupId: group, currentUserId: contributor, abstUser: source, recGroupInfo} = params;
  const place = {content: recGroupInfo.groupId, type: `recommendGroups_${recGroupInfo.groupType}`};
  const status = ownStatus({id: statusId, inboxType: 'recommendGroups', ...place, group, contributor, source});
  return {statusList: [{status}], statusIds: [statusId]};
});

export const unrecGroupByGroupId = createCloudCall('wexaUnrecGroupByGroupId', endedOf);
export const fetchRecGroupStatus = createCacheableCall('wexaGetRecGroupStatus');

/** Older backends return the bare list. */
export function parseIncomingRecGroupStatus(answer: AnswerOf<'wexaGetRecGroupStatus'> | RecommendedGroupRow[]) {
  const isList = Array.isArray(answer);
  const rows = rowsOf(isList ? answer : answer.results);
  const statusList = rows.map(parseStatusRow);
  return {
    statusList,
    userList: distinctUsers(rows.flatMap(({creator, contributor}) => [creator, contributor])),
    groupList: rows.flatMap(({recGroup}) => (recGroup ? parseStrippedGroup(recGroup) : [])),
    statusIds: statusList.flatMap(({status}) => status?.id ?? []),
    groupMembers: membersByGroup(rows),
    totalCnt: isList ? undefined : parse(number, answer.totalCnt),
  };
}

export const parseGroupInfo = (group: Partial<RawGroup>) => Group.parseGroupPureObject(group);

/** Reads the latest articles of groups directly from the storage. Fails if one of the groups doesn't exist. */
export async function batchedFetchGroupLatestFeeds({groupIds}: {groupIds: string[]}) {
  const AV = await library();
  const found = await Promise.all(
    groupIds.map(groupId =>
      new AV.Query('Group')
        .equalTo('objectId', groupId)
        .include('latestFeed')
        .select(['objectId', 'latestFeed'])
        .first(),
    ),
  );
  const feedsOf = (group: (typeof found)[number]) =>
    parse(array(anything), parseRequired(anything, group).get('latestFeed'));
  const groups = found.map(group => feedsOf(group).map(Feed.fromLeancloudObject));
  const feeds = new Map(groups.flat().map(feed => [feed.id, feed]));
  return {
    groupLatestFeeds: groupIds.map((groupId, index) => ({
      groupId,
      latestFeedIds: groups[index].flatMap(feed => feed.id ?? []),
    })),
    feedList: [...feeds.values()],
  };
}

const manageable = object<{verifingCount: number}>({verifingCount: count});

export const fetchGroupWhichCanManage = createCacheableCall('wexaFetchGroupWhichCanManage', ({data, isShowButton}) => {
  const groups = rowsOf(typeof data === 'number' ? [] : data).map(row => ({
    group: Group.fromCloudFuncResult(row),
    verifingCount: parse(manageable, row).verifingCount,
  }));
  return {
    groups: groups.map(({group}) => group),
    totalCnt: groups.reduce((total, {verifingCount}) => total + verifingCount, 0),
    groupIdAndDatas: groups.map(({group, verifingCount}) => ({id: group.id!, verifingCount})),
    isShowButton: parse(flag, isShowButton),
  };
});

export const fetchGroupFeedApprovingCount = createCloudCall('wexaFetchGroupFeedApprovingCount', answer => ({
  count: parseRequired(number, answer.count),
}));

const handedIn = (answer: AnswerOf<'wexaSubmitHomeworkToClassSite'>) => {
  const {status} = parseParts(requireSuccess(answer), 'status');
  return {status: parseRequired(anything, status) as Status};
};

export const submitHomeworkToClassSite = createCloudCall('wexaSubmitHomeworkToClassSite', handedIn);
export const submitHomeworkToCorpus = createCloudCall('wexaSubmitHomeworkToCorpus', handedIn);
