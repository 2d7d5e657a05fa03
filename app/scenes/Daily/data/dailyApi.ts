import {runCloudFunc} from '@/packages/common/cloud/run';
import type {ParamsOf} from '@/packages/common/contract';
import type {DailyCard, DailyIssue, DailyIssueSummary} from '@/packages/common/contract/daily';
import {
  array,
  count,
  isObject,
  number,
  object,
  parseRequired,
  text,
  textOrEmpty,
  timeOrEmpty,
} from '@/packages/common/schemas';

const card = object<DailyCard>({
  type: count,
  title: text,
  info: text,
  feedId: text,
  feedTitle: text,
  cover: text,
  feedCover: text,
  userId: text,
  nickname: text,
  avatar: text,
  userType: text,
  school: text,
  creatorId: text,
  creatorName: text,
  creatorAvatar: text,
  creatorSchool: text,
  feedCreatorId: text,
  feedCreatorName: text,
  groupId: text,
  groupType: text,
  groupName: text,
  columnId: text,
  columnName: text,
  columnCover: text,
  columnDesc: text,
  reviewId: text,
  abst: text,
  articleCount: number,
  wordCount: number,
  likeDegree: number,
  editorSaying: text,
  recommendSaying: text,
  recommendAbst: text,
  link: text,
});

const basic = {
  objectId: textOrEmpty,
  title: textOrEmpty,
  activeTime: timeOrEmpty,
  solarTime: object<DailyIssueSummary['solarTime']>({day: text, lunar: text}),
};
const basics = array(object<DailyIssueSummary>(basic));
const issue = object<DailyIssue>({
  ...basic,
  type: textOrEmpty,
  code: text,
  status: text,
  intro: text,
  dictumAuthor: text,
  imageUrl: text,
  description: textOrEmpty,
  imageInfo: object<DailyIssue['imageInfo']>({url: text, width: number, height: number}),
  likeCount: count,
  likeUsers: array(object<{id: string}>({id: textOrEmpty})),
  commentCount: count,
  content: array(card),
});
const issues = array(issue);

/** Some issues have their id in `Id` instead of `objectId`. */
const withId = (given: unknown) => (isObject(given) && !given.objectId ? {...given, objectId: given.Id} : given);

type ByTime = ParamsOf<'wexaFetchDailyReportByTime'>;

/** With `fetchType` "basic", returns short versions of all issues of a month; otherwise one page of whole issues. */
export async function fetchDailyReport(params: ByTime): Promise<DailyIssueSummary[] | DailyIssue[]> {
  const {data} = await runCloudFunc('wexaFetchDailyReportByTime', params);
  const named = Array.isArray(data) ? data.map(withId) : data;
  return params.fetchType === 'basic' ? parseRequired(basics, named) : parseRequired(issues, named);
}
fetchDailyReport.cloudFuncName = 'wexaFetchDailyReportByTime';

export const fetchDailyReportDetail = async (params: {reportId: string}): Promise<DailyIssue> =>
  parseRequired(issue, (await runCloudFunc('wexaFetchDailyReportDetail', params)).dailyReport);

type Liked = ParamsOf<'wexaPostLike'>;

export const postLike = async (params: Liked) =>
  parseRequired(issue, (await runCloudFunc('wexaPostLike', params)).parent);
export const postUnlike = async (params: Liked) =>
  parseRequired(issue, (await runCloudFunc('wexaPostUnlike', params)).parent);
