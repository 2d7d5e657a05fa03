import {calling, reading} from '@/packages/common/cloud/calls';
import {library} from '@/packages/common/cloud/library';
import type {AnswerOf, ParamsOf} from '@/packages/common/contract';
import type {RecGroupRow} from '@/packages/common/contract/contributions';
import type {RawGroup} from '@/packages/common/contract/groupShapes';
import {
  anything,
  array,
  count,
  date,
  flag,
  need,
  number,
  object,
  rowsOf,
  take,
  text,
  texts,
  words,
} from '@/packages/common/kinds';
import {Corpus} from '../model/records/corpus';
import {Feed} from '../model/records/feed/Feed';
import {Status} from '../model/records/feed/Status';
import {Group} from '../model/records/group/Group';
import {parseStrippedGroup} from './groupLists';
import {distinctUsers, membersByGroup, partsOf, statusRow} from './parts';
import {accepted} from './refusals';

/** An entry that this device writes down itself: the answer only names it. */
function ownStatus(fields: {[field in 'id' | 'content' | 'type' | 'inboxType']: string} & Partial<Status>): Status {
  const now = new Date().toISOString();
  return new Status({...fields, createdAt: now, updatedAt: now});
}

/** The entry names the last group alone. */
export const contributeArticleIntoGroups = calling('wexaWrapContributeIntoGroups', (answer, params) => {
  const statusId = need(words, accepted(answer).statusId);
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

export const contributeAllArticleIntoGroups = calling('wexaContriUserArticlesIntoGroup', accepted);

export const fetchGroupContributeFeeds = reading('wexaFetchGroupContributeFeeds', answer =>
  rowsOf(answer).map(row => ({...Feed.parseFeedPureObj(row), contributeTime: take(date, row.contributeTime)})),
);
export const moveFeedIntoOtherGroup = calling('wexaMoveFeedIntoOtherGroup', accepted);
export const clearUserGroupArticle = calling('wexaClearUserGroupArticle', accepted);
export const fetchUserGroupRelationRecord = calling('wexaGetUserGroupRelationRecord');

/** Those that are gone; an older backend doesn't say. */
const endedOf = (answer: {statusIds?: string[]}) => ({statusIds: take(texts, accepted(answer).statusIds)});

export const deleteContributions = calling('wexaDeleteContributions', accepted);
export const deleteContributionByFeedId = calling('wexaDeleteContributionByFeedId', endedOf);
export const deleteContributionFromCorpusByFeedId = calling('wexaDeleteCorpusContribution', answer => ({
  corpusInfo: Corpus.parseAsPureObject(accepted(answer).corpus),
}));

// recommended articles
const recommendation = object<AnswerOf<'wexaContributeIntoRecommendation'>>({
  code: count,
  statusId: text,
  metadataId: text,
});

export const contributionIntoRecommendation = calling('wexaContributeIntoRecommendation', answer =>
  need(recommendation, answer),
);

const permission = object<AnswerOf<'wexaCheckFeedIsRecommendedIntoGroup'>>({code: count, msg: text});

export const checkFeedIsRecommendedIntoGroup = calling('wexaCheckFeedIsRecommendedIntoGroup', answer =>
  need(permission, answer),
);

/** This one takes its own parameters and no others, not even who calls. */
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
  return need(object<{code: number}>({code: count}), answer);
}

// groups that a plate recommends
export const recGroupIntoThisGroup = calling('wexaRecommendGroupIntoThisGroup', (answer, params) => {
  const statusId = text.read(accepted(answer).statusId);
  if (!statusId) return {statusList: [], statusIds: []};
  const {groupId: group, currentUserId: contributor, abstUser: source, recGroupInfo} = params;
  const place = {content: recGroupInfo.groupId, type: `recommendGroups_${recGroupInfo.groupType}`};
  const status = ownStatus({id: statusId, inboxType: 'recommendGroups', ...place, group, contributor, source});
  return {statusList: [{status}], statusIds: [statusId]};
});

export const unrecGroupByGroupId = calling('wexaUnrecGroupByGroupId', endedOf);
export const fetchRecGroupStatus = reading('wexaGetRecGroupStatus');

/** Older answers are the bare list. */
export function parseIncomingRecGroupStatus(answer: AnswerOf<'wexaGetRecGroupStatus'> | RecGroupRow[]) {
  const isList = Array.isArray(answer);
  const rows = rowsOf(isList ? answer : answer.results);
  const statusList = rows.map(statusRow);
  return {
    statusList,
    userList: distinctUsers(rows.flatMap(({creator, contributor}) => [creator, contributor])),
    groupList: rows.flatMap(({recGroup}) => (recGroup ? parseStrippedGroup(recGroup) : [])),
    statusIds: statusList.flatMap(({status}) => status?.id ?? []),
    groupMembers: membersByGroup(rows),
    totalCnt: isList ? undefined : take(number, answer.totalCnt),
  };
}

export const parseGroupInfo = (group: Partial<RawGroup>) => Group.parseGroupPureObject(group);

/** The latest articles of groups, read where they are stored. A group that isn't there fails them all. */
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
  const feedsOf = (group: (typeof found)[number]) => take(array(anything), need(anything, group).get('latestFeed'));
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

// what a user manages
const manageable = object<{verifingCount: number}>({verifingCount: count});

export const fetchGroupWhichCanManage = reading('wexaFetchGroupWhichCanManage', ({data, isShowButton}) => {
  const groups = rowsOf(typeof data === 'number' ? [] : data).map(row => ({
    group: Group.fromCloudFuncResult(row),
    verifingCount: take(manageable, row).verifingCount,
  }));
  return {
    groups: groups.map(({group}) => group),
    totalCnt: groups.reduce((total, {verifingCount}) => total + verifingCount, 0),
    groupIdAndDatas: groups.map(({group, verifingCount}) => ({id: group.id!, verifingCount})),
    isShowButton: take(flag, isShowButton),
  };
});

export const fetchGroupFeedApprovingCount = calling('wexaFetchGroupFeedApprovingCount', answer => ({
  count: need(number, answer.count),
}));

// homework
const handedIn = (answer: AnswerOf<'wexaSubmitHomeworkToClassSite'>) => {
  const {status} = partsOf(accepted(answer), 'status');
  return {status: need(anything, status) as Status};
};

export const submitHomeworkToClassSite = calling('wexaSubmitHomeworkToClassSite', handedIn);
export const submitHomeworkToCorpus = calling('wexaSubmitHomeworkToCorpus', handedIn);
