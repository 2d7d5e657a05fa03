import type {CellProps} from '@/app/components/lists/cell';
import type {ParamsOf} from '@/packages/common/contract';
import type {ActionParams} from '@/packages/common/params';
import type {Plain} from '@/packages/common/plain';
import type {FeedFields} from '@/packages/content/model/records/feed/Feed';
import type {GroupFields} from '@/packages/content/model/records/group/Group';
import type {TimelineFields} from '@/packages/content/model/records/timeline';
import type {Author} from '../parts/AuthorView';

declare module '@/app/components/lists/cell' {
  interface CellOperations {
    likeTimeline?: (params: ActionParams<ParamsOf<'wexaLikeTimeline'>>) => unknown;
    unlikeTimeline?: (params: ActionParams<ParamsOf<'wexaLikeTimeline'>>) => unknown;
    deleteTimeline?: (params: ActionParams<{statusId: string}>) => any;
  }

  interface PassedProps {
    /** The list: "timeline" or "personalProfile". */
    parent?: string;
    haveDeleteStatusPermission?: boolean;
    hideTimelineGuide?: boolean;
    /**
     * Tells the list the position of the `ForwardGuide`. The list calls `callback` when the guide is scrolled away or
     * back.
     */
    changeForwardGuideStatus?: (place: {top: number; callback: (isShow: boolean) => void}) => void;
  }
}

export type DynamicGroup = Partial<Pick<GroupFields, 'id' | 'name' | 'subType' | 'coverImage'>>;

/** An entry of a timeline, with its article, author and group. */
export interface Dynamic extends Partial<CellProps> {
  status?: Partial<TimelineFields>;
  feed?: Partial<Plain<FeedFields>>;
  feedCreator?: Author;
  /** The author of the entry: a user, or a group's own account. */
  source?: Author;
  group?: DynamicGroup;
  type?: string;
}
