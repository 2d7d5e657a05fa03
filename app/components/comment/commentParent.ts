import type {ParamsOf} from '@/packages/common/contract';
import type {CommentParentType} from '@/packages/common/contract/feedShapes';

type Request = ParamsOf<'wexaPostComment'>;

/** The object that a comment belongs to, such as an article. `parentInfo` is the parent of this object. */
export interface ParentInfo {
  id?: string;
  type?: CommentParentType;
  /** The kind of a group, such as "classSite"; `name` is the group's name. */
  subType?: string;
  name?: string;
  parentInfo?: ParentInfo;
}

/** Returns the part of a parent that is sent to the backend. */
export const parentReference = ({id, type}: ParentInfo = {}) => (id && type ? {id, type} : undefined);

/** The object that a new comment belongs to, and the user whom the comment answers. */
export interface CommentParent extends ParentInfo {
  replyTo?: string;
  replyToName?: string;
  /** Details of the parent, such as an article's title. The backend uses them in its notice about the comment. */
  notifyPayload?: object;
  showRepost?: boolean;
  /** The id of the article that a timeline entry refers to. */
  feedId?: string;
}

/** The parameters of `publishComment`. */
export interface CommentPayload extends Pick<Request, 'parentInfo' | 'commentInfo' | 'notifyPayload' | 'feedId'> {
  repostFlag: boolean;
}
