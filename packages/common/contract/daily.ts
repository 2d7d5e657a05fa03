/** A block of a daily issue. */
export type DailyCard = ArticleCard | ColumnCard | ReviewCard | AuthorCard | ActivityCard | TitleCard | RichTextCard;

interface ArticleCard {
  type: 1;
  feedId: string;
  feedTitle: string;
  cover?: string;
  userId: string;
  creatorName: string;
  creatorAvatar: string;
  creatorSchool?: string;
  editorSaying: string;
  groupId?: string;
  groupType?: string;
  groupName?: string;
}

interface ColumnCard {
  type: 2;
  columnId: string;
  columnName: string;
  columnCover: string;
  columnDesc: string;
  feedId: string;
  feedTitle: string;
  feedCover?: string;
  feedCreatorId: string;
  feedCreatorName: string;
  editorSaying: string;
}

interface ReviewCard {
  type: 3;
  reviewId: string;
  feedId: string;
  feedTitle: string;
  abst: string;
  creatorId: string;
  creatorName: string;
  creatorAvatar: string;
  creatorSchool?: string;
}

interface AuthorCard {
  type: 4;
  userId: string;
  nickname: string;
  avatar: string;
  userType: string;
  school: string;
  articleCount: number;
  wordCount: number;
  likeDegree: number;
  recommendSaying: string;
}

interface ActivityCard {
  type: 5;
  title: string;
  cover?: string;
  link: string;
  recommendAbst: string;
}

interface TitleCard {
  type: 6;
  title: string;
}

interface RichTextCard {
  type: 7;
  /** HTML. */
  info: string;
}

export interface DailyIssueSummary {
  objectId: string;
  title: string;
  activeTime: string;
  /** The day of the month, and the date of the lunar calendar in words. */
  solarTime: {day?: string; lunar?: string};
}

export interface DailyIssue extends DailyIssueSummary {
  type: string;
  description: string;
  imageInfo: {url?: string; width?: number; height?: number};
  likeCount: number;
  likeUsers: {id: string}[];
  commentCount: number;
  content: DailyCard[];
  // Only older issues have the following fields.
  code?: string;
  status?: string;
  intro?: string;
  dictumAuthor?: string;
  imageUrl?: string;
}

type ByTime = {limit?: number; fetchType?: 'basic'; year?: number; month?: number};

/** The daily reading: an issue a day, newest first. */
export interface DailyFunctions {
  /** Returns a page of whole issues. With `fetchType` "basic" it returns all issues of a month as `DailyIssueSummary`. */
  wexaFetchDailyReportByTime: {params: ByTime; answer: {data: (DailyIssue | DailyIssueSummary)[]}};
  wexaFetchDailyReportDetail: {params: {reportId: string}; answer: {dailyReport: DailyIssue}};
}
