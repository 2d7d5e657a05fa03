import type {Paging, RawFeed, RawStatus, RawStatusMetadata} from './feedShapes';
import type {RawCorpus} from './groupShapes';
import type {Ignored, UserType, UserWithDetail} from './shapes';

/** An article in a group, with its author and its marks there. */
export interface StatusRow {
  status: RawStatus;
  feed: RawFeed;
  creator: UserWithDetail;
  metadata: RawStatusMetadata;
  penName?: string;
}

type CorpusText = {name?: string; desc?: string; coverImage?: string};

/** A week of a class's homework. `week` counts within the month. */
export type Week = {groupId: string; year: number; month: number; week: number};

type Sorted = Paging & {
  /** 1 范文, 2 优秀, 3 标杆, 4 良好; 0 shows all. */
  markup?: number;
  sortBy?: 'pubTime' | 'score' | 'readCount' | 'totalSocialCount' | 'wordCount' | 'likeDegree';
  sortOrder?: 'desc' | 'asc';
};

type Rows = {statuses: StatusRow[]; totalCnt: number};

export interface CorpusWriter {
  userId: string;
  nickname: string;
  penName?: string;
  avatar?: string;
  type: UserType;
  articleCount: number;
}

/**
 * `publishUsers` have handed in an article, even if they have left the class since; `nonPublishUsers` are the students
 * who haven't.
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
  wexaDeleteCorpus: {params: {parent: string; corpusId: string}; answer: Ignored};
  /** Error 10009: the corpus was deleted. */
  wexaFetchCorpusInfo: {params: {corpusId: string}; answer: RawCorpus};
  wexaFetchCorpusesByParentId: {
    params: Paging & {parentId: string; type: 'group'};
    answer: {corpusList: RawCorpus[]; totalCnt: number};
  };
  wexaFetchClassIsHaveCorpus: {params: {groupId: string}; answer: {isHaveCorpus: boolean}};
  wexaFetchWeeklyCorpusStatDatas: {params: {groupId: string; year: number; month: number}; answer: WeekSummary[]};
  wexaFetchWeeklyCorpusFeedDatas: {params: Sorted & Week & {groupUserId?: string}; answer: Rows};
  wexaFetchTopicCorpusFeedDatas: {params: Sorted & {corpusId: string}; answer: Rows};
  wexaFetchGroupHomeworkFeeds: {params: Sorted & {groupId: string}; answer: Rows};
  wexaFetchWeeklyCorpusUserDatas: {params: Week; answer: CorpusWriters};
  wexaFetchTopicCorpusUserDatas: {params: {corpusId: string}; answer: CorpusWriters};
  wexaFetchUserGroupHomeworkFeeds: {
    params: Paging & {userId: string; groupId: string};
    answer: {statuses: Omit<StatusRow, 'creator' | 'penName'>[]; totalCnt: number};
  };
}
