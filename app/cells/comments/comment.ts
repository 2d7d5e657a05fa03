import type {CommentParent, ParentInfo} from '@/app/components/comment/commentParent';
import type {CellProps} from '@/app/components/lists/cell';
import {type Attribution, calcuStatFromParam} from '@/app/constants/attribution';
import {open} from '@/app/router';
import type {DateInput} from '@/app/services/times';
import type {ParamsOf} from '@/packages/common/contract';
import type {CommentParentType} from '@/packages/common/contract/feedShapes';
import type {ActionParams} from '@/packages/common/params';
import type {CommentFields, MentionedUser} from '@/packages/content/model/records/comment';
import type {ReviewFields} from '@/packages/content/model/records/feed/Review';
import type {Author} from '../parts/AuthorView';

export type CommentType = 'comment' | 'review';

/** The comment that the user answers, or whose action sheet is open. */
export interface CommentTarget extends CommentParent {
  content?: string;
  from?: Attribution;
}

/** What the action sheet of a comment offers. */
export interface CommentSheetOptions {
  withModify?: boolean;
  withDelete?: boolean;
  withDetail?: boolean;
  commentType?: CommentType;
  onDeleteComment?: () => unknown;
  onModifyComment?: () => void;
}

type Like = ParamsOf<'wexaPostLike'>;

declare module '@/app/components/lists/cell' {
  interface CellOperations {
    like?: (params: ActionParams<Like>) => unknown;
    unlike?: (params: ActionParams<Like>) => unknown;
    deleteReview?: (params: ActionParams<{reviewId: string}>) => unknown;
    /** Opens the comment input of the page. */
    onOpenComment?: (parent: CommentTarget) => void;
    onOpenOperation?: (selectedItem: CommentTarget | undefined, options: CommentSheetOptions) => void;
  }

  interface PassedProps {
    /** What the list's comments belong to, for instance an article. */
    parentInfo?: ParentInfo;
    /** Sent along with a comment; the backend uses it in the text of the notice. */
    notifyPayload?: object;
    haveDeleteReviewPerm?: boolean;
  }
}

interface CommentBase {
  id: string;
  content?: string;
  atUsers?: readonly MentionedUser[];
  creatorId?: string;
  nickname?: string;
  creator?: Author;
  /** Written by the signed-in user. */
  isCreator?: boolean;
  activeUserId?: string;
}

export interface Reply extends CommentBase, Partial<CellProps> {
  creatorInfo?: Author;
  replyTo?: string;
  replyToName?: string;
  /** In milliseconds. */
  createdAtTimestamp?: number;
}

/** `score` is the number of stars of a review. */
type ShownFields = Pick<CommentFields, 'parent' | 'abstract' | 'likeFlag' | 'likeCount' | 'commentCount'> &
  Pick<ReviewFields, 'score'>;

/** A first-level comment, or a review. */
export interface CommentRow extends CommentBase, Partial<ShownFields & CellProps> {
  /** "comment" by default. */
  commentType?: CommentType;
  parentType?: CommentParentType;
  avatar?: string;
  creatorDetail?: {school?: string};
  createdAt?: DateInput;
  pubTime?: DateInput;
  /** Some replies, oldest first: the first ones to a comment, or the newest ones to a review. */
  comments?: readonly Reply[];
  /** Only for comments: true while the first replies are being fetched. */
  areRepliesLoading?: boolean;
}

export const typeOfRow = ({commentType = 'comment'}: CommentRow): CommentType => commentType;

/** Returns the object that a comment belongs to: the row's `parent`, otherwise the list's `parentInfo`. */
export function parentOf({parent, parentType, passedProps}: CommentRow): {id?: string; type: CommentParentType} {
  const {id, type} = passedProps?.parentInfo ?? {};
  return {id: parent ?? id, type: parentType ?? type ?? 'feed'};
}

/** The target of an answer to the comment itself, not to one of its replies. */
export const targetOf = (row: CommentRow): CommentTarget => ({
  id: row.id,
  type: typeOfRow(row),
  content: row.content,
  replyTo: row.creatorId,
  replyToName: row.nickname,
  parentInfo: parentOf(row),
  notifyPayload: row.passedProps?.notifyPayload,
});

export function openProfile(userId?: string, activeUserId?: string, from?: Attribution) {
  if (!userId) return;
  open('PERSONAL_PROFILE', {userId, isSelf: userId === activeUserId, from: calcuStatFromParam('user', from)});
}
