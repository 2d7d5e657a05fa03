import type {CommentRecordForm} from './comments';
import type {FeedRecordForm, Paging, TimelineEntry} from './feedShapes';
import type {GroupSubType} from './groupShapes';
import type {RawUser, Unread} from './shapes';

export type TimelineFilter = 'all' | 'column' | 'user';

export interface GroupRecordForm {
  id: string;
  name: string;
  subType: GroupSubType;
  coverImage?: string;
  abstUser: string;
  creatorId: string;
}

interface TimelinePage {
  datas: TimelineEntry[];
  feedList: FeedRecordForm[];
  /** Sources and authors. */
  userList: RawUser[];
  groupList: GroupRecordForm[];
}

type OfEntry = {statusId: string};
type Liked = OfEntry & {parentId?: string; parentType?: 'status'; notifyPayload?: object};

/** What people published and forwarded, for those who follow them. */
export interface TimelineFunctions {
  /** Newest first, from `messageId` on; "pull" begins anew. */
  wexaFetchUserTimelineDatas: {
    params: {filterType?: TimelineFilter; messageId?: number; operType?: 'pull'};
    answer: TimelinePage;
  };
  wexaFetchUserPersonalTimelineDatas: {params: Paging & {userId: string}; answer: TimelinePage & {totalCnt: number}};
  /** `code` 1: the entry is gone. */
  wexaFetchTimelineDetail: {
    params: OfEntry;
    answer: {
      code: 0 | 1;
      message?: string;
      data?: {
        status: TimelineEntry;
        feed: FeedRecordForm;
        feedCreator: RawUser;
        source: RawUser;
        group?: GroupRecordForm;
      };
    };
  };
  wexaFetchTimelineComments: {
    params: Paging & OfEntry;
    answer: {comments: CommentRecordForm[]; userList: RawUser[]; totalCnt: number};
  };
  /** Who forwarded a feed. */
  wexaFetchFeedRepostRecords: {
    params: Paging & {feedId: string};
    answer: Omit<TimelinePage, 'feedList'> & {totalCnt: number};
  };
  wexaLikeTimeline: {params: Liked; answer: Unread};
  wexaUnlikeTimeline: {params: Liked; answer: Unread};
  wexaDeleteTimeline: {params: OfEntry; answer: {code: number; message?: string}};
}
