import type {Paging, RawFeed, RawStatus, RawStatusMetadata} from './feedShapes';
import type {RawCorpus} from './groupShapes';
import type {Unread, UserType, UserWithDetail} from './shapes';

/** An article in a group, with all that stands around it there. */
export interface StatusRow {
  status: RawStatus;
  feed: RawFeed;
  creator: UserWithDetail;
  metadata: RawStatusMetadata;
  penName?: string;
}

type CorpusText = {name?: string; desc?: string; coverImage?: string};

/** A week of a class. */
export type Week = {groupId: string; year: number; month: number; week: number};

type Sorted = Paging & {
  /** 0 shows all. */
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

/** Who has written, also when he has left since, and the pupils of the class who haven't. */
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
  /** Days, as "YYYY-MM-DD". */
  from: string;
  to: string;
}

/** Collections of articles in classes and columns, and the homework of classes. */
export interface CorpusFunctions {
  /** Error 137: the group has one of that name. */
  wexaCreateCorpus: {
    params: {type: 'group'; parentDetail: string; corpusInfo: CorpusText & {name: string}};
    answer: RawCorpus;
  };
  wexaUpdateCorpus: {params: CorpusText & {corpusId: string}; answer: RawCorpus};
  wexaDeleteCorpus: {params: {parent: string; corpusId: string}; answer: Unread};
  /** Error 10009: it is gone. */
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
