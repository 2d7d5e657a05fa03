import type {CommentRecordData} from './comments';
import type {FeedRecordData, Paging, TimelineEntry} from './feedShapes';
import type {GroupSubType} from './groupShapes';
import type {EmptyResponse, RawUser} from './shapes';

export type TimelineFilter = 'all' | 'column' | 'user';

export interface GroupRecordData {
  id: string;
  name: string;
  subType: GroupSubType;
  coverImage?: string;
  abstUser: string;
  creatorId: string;
}

interface TimelinePage {
  datas: TimelineEntry[];
  feedList: FeedRecordData[];
  /** The users who published or forwarded the articles, and the articles' authors. */
  userList: RawUser[];
  groupList: GroupRecordData[];
}

type OfEntry = {statusId: string};
type LikeParams = OfEntry & {parentId?: string; parentType?: 'status'; notifyPayload?: object};

/** The articles that users have published or forwarded, as their followers see them. */
export interface TimelineFunctions {
  /**
   * Returns the newest entries first; with `messageId`, the page that begins at this entry. "pull" marks a refresh of
   * the list.
   */
  wexaFetchUserTimelineDatas: {
    params: {filterType?: TimelineFilter; messageId?: number; operType?: 'pull'};
    answer: TimelinePage;
  };
  wexaFetchUserPersonalTimelineDatas: {params: Paging & {userId: string}; answer: TimelinePage & {totalCnt: number}};
  /** `code` 1: the entry was deleted. */
  wexaFetchTimelineDetail: {
    params: OfEntry;
    answer: {
      code: 0 | 1;
      message?: string;
      data?: {
        status: TimelineEntry;
        feed: FeedRecordData;
        feedCreator: RawUser;
        source: RawUser;
        group?: GroupRecordData;
      };
    };
  };
  wexaFetchTimelineComments: {
    params: Paging & OfEntry;
    answer: {comments: CommentRecordData[]; userList: RawUser[]; totalCnt: number};
  };
  /** Returns the timeline entries with which users forwarded the article. */
  wexaFetchFeedRepostRecords: {
    params: Paging & {feedId: string};
    answer: Omit<TimelinePage, 'feedList'> & {totalCnt: number};
  };
  wexaLikeTimeline: {params: LikeParams; answer: EmptyResponse};
  wexaUnlikeTimeline: {params: LikeParams; answer: EmptyResponse};
  wexaDeleteTimeline: {params: OfEntry; answer: {code: number; message?: string}};
}
