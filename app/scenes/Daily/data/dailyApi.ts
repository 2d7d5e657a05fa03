import {runCloudFunc} from '@/packages/common/cloud/run';
import type {ParamsOf} from '@/packages/common/contract';
import type {DailyBasic, DailyCard, DailyIssue} from '@/packages/common/contract/daily';
import {array, count, date, isObject, need, number, object, text, words} from '@/packages/common/kinds';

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
  objectId: words,
  title: words,
  activeTime: date,
  solarTime: object<DailyBasic['solarTime']>({day: text, lunar: text}),
};
const basics = array(object<DailyBasic>(basic));
const issue = object<DailyIssue>({
  ...basic,
  type: words,
  code: text,
  status: text,
  intro: text,
  dictumAuthor: text,
  imageUrl: text,
  description: words,
  imageInfo: object<DailyIssue['imageInfo']>({url: text, width: number, height: number}),
  likeCount: count,
  likeUsers: array(object<{id: string}>({id: words})),
  commentCount: count,
  content: array(card),
});
const issues = array(issue);

/** Some issues carry their id under another name. */
const withId = (given: unknown) => (isObject(given) && !given.objectId ? {...given, objectId: given.Id} : given);

type ByTime = ParamsOf<'wexaFetchDailyReportByTime'>;

/** Those of a month in brief, or a page of whole ones. */
export async function fetchDailyReport(params: ByTime): Promise<DailyBasic[] | DailyIssue[]> {
  const {data} = await runCloudFunc('wexaFetchDailyReportByTime', params);
  const named = Array.isArray(data) ? data.map(withId) : data;
  return params.fetchType === 'basic' ? need(basics, named) : need(issues, named);
}
fetchDailyReport.cloudFuncName = 'wexaFetchDailyReportByTime';

export const fetchDailyReportDetail = async (params: {reportId: string}): Promise<DailyIssue> =>
  need(issue, (await runCloudFunc('wexaFetchDailyReportDetail', params)).dailyReport);

type Liked = ParamsOf<'wexaPostLike'>;

export const postLike = async (params: Liked) => need(issue, (await runCloudFunc('wexaPostLike', params)).parent);
export const postUnlike = async (params: Liked) => need(issue, (await runCloudFunc('wexaPostUnlike', params)).parent);
