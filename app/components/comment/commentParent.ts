import type {ParamsOf} from '@/packages/common/contract';
import type {CommentParentType} from '@/packages/common/contract/feedShapes';

type Request = ParamsOf<'wexaPostComment'>;

/** What comments stand under; `parentInfo` is what that stands under itself. */
export interface ParentInfo {
  id?: string;
  type?: CommentParentType;
  /** The kind and the name of a group. */
  subType?: string;
  name?: string;
  parentInfo?: ParentInfo;
}

/** What the backend is told of it. */
export const placeOf = ({id, type}: ParentInfo = {}) => (id && type ? {id, type} : undefined);

/** What a comment will stand under, and whom it answers. */
export interface CommentParent extends ParentInfo {
  replyTo?: string;
  replyToName?: string;
  /** Handed on to the backend, for the words of the notice. */
  notifyPayload?: object;
  showRepost?: boolean;
  /** Of an entry of the timeline: the feed that it tells of. */
  feedId?: string;
}

/** What the input hands to the page that publishes. */
export interface CommentPayload extends Pick<Request, 'parentInfo' | 'commentInfo' | 'notifyPayload' | 'feedId'> {
  repostFlag: boolean;
}
