import type {Paging, RawFeed, RawStatus, RawStatusMetadata} from './feedShapes';
import type {RawCorpus} from './groupShapes';
import type {EmptyResponse, UserType, UserWithDetail} from './shapes';

/** An article that was handed in to a class, with its author and, in `metadata`, its marks. */
export interface HomeworkArticleRow {
  status: RawStatus;
  feed: RawFeed;
  creator: UserWithDetail;
  metadata: RawStatusMetadata;
  penName?: string;
}

type CorpusText = {name?: string; desc?: string; coverImage?: string};

/** One week of a class's homework. `week` is the number of the week within the month, from 1. */
export type HomeworkWeek = {groupId: string; year: number; month: number; week: number};

type HomeworkFilter = Paging & {
  /** Filters by mark: 1 is 范文, 2 优秀, 3 标杆, 4 良好; 0 returns all articles. */
  markup?: number;
  sortBy?: 'pubTime' | 'score' | 'readCount' | 'totalSocialCount' | 'wordCount' | 'likeDegree';
  sortOrder?: 'desc' | 'asc';
};

type HomeworkPage = {statuses: HomeworkArticleRow[]; totalCnt: number};

export interface CorpusWriter {
  userId: string;
  nickname: string;
  penName?: string;
  avatar?: string;
  type: UserType;
  articleCount: number;
}

/**
 * `publishUsers` have handed in an article; some may have left the class since. `nonPublishUsers` are the class's
 * students who haven't handed in any.
 */
export interface CorpusWriters {
  publishUsers: CorpusWriter[];
  nonPublishUsers: CorpusWriter[];
  publishCount: number;
  nonPublishCount: number;
}

export interface WeekSummary {
  week: number;
  articleCount: number;
  creatorCount: number;
  /** The first and the last day, as "YYYY-MM-DD". */
  from: string;
  to: string;
}

/** Corpora (collections of articles in a class or column), and the homework of classes. */
export interface CorpusFunctions {
  /** Error 137: the group already has a corpus of this name. */
  wexaCreateCorpus: {
    params: {type: 'group'; parentDetail: string; corpusInfo: CorpusText & {name: string}};
    answer: RawCorpus;
  };
  wexaUpdateCorpus: {params: CorpusText & {corpusId: string}; answer: RawCorpus};
  wexaDeleteCorpus: {params: {parent: string; corpusId: string}; answer: EmptyResponse};
  /** Error 10009: the corpus was deleted. */
  wexaFetchCorpusInfo: {params: {corpusId: string}; answer: RawCorpus};
  wexaFetchCorpusesByParentId: {
    params: Paging & {parentId: string; type: 'group'};
    answer: {corpusList: RawCorpus[]; totalCnt: number};
  };
  wexaFetchClassIsHaveCorpus: {params: {groupId: string}; answer: {isHaveCorpus: boolean}};
  wexaFetchWeeklyCorpusStatDatas: {params: {groupId: string; year: number; month: number}; answer: WeekSummary[]};
  wexaFetchWeeklyCorpusFeedDatas: {
    params: HomeworkFilter & HomeworkWeek & {groupUserId?: string};
    answer: HomeworkPage;
  };
  wexaFetchTopicCorpusFeedDatas: {params: HomeworkFilter & {corpusId: string}; answer: HomeworkPage};
  wexaFetchGroupHomeworkFeeds: {params: HomeworkFilter & {groupId: string}; answer: HomeworkPage};
  wexaFetchWeeklyCorpusUserDatas: {params: HomeworkWeek; answer: CorpusWriters};
  wexaFetchTopicCorpusUserDatas: {params: {corpusId: string}; answer: CorpusWriters};
  wexaFetchUserGroupHomeworkFeeds: {
    params: Paging & {userId: string; groupId: string};
    answer: {statuses: Omit<HomeworkArticleRow, 'creator' | 'penName'>[]; totalCnt: number};
  };
}
