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

/** Whom an answer reaches, with the text that was pressed. */
export interface CommentTarget extends CommentParent {
  content?: string;
  from?: Attribution;
}

/** What the sheet of a comment offers. */
export interface OperationOptions {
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
    onOpenOperation?: (selectedItem: CommentTarget | undefined, options: OperationOptions) => void;
  }

  interface PassedProps {
    /** What the list's comments stand under. */
    parentInfo?: ParentInfo;
    /** For the words of the notices that the backend sends. */
    notifyPayload?: object;
    haveDeleteReviewPerm?: boolean;
  }
}

interface Written {
  id: string;
  content?: string;
  atUsers?: readonly MentionedUser[];
  creatorId?: string;
  nickname?: string;
  creator?: Author;
  /** The viewer wrote it. */
  isCreator?: boolean;
  activeUserId?: string;
}

export interface Reply extends Written, Partial<CellProps> {
  creatorInfo?: Author;
  replyTo?: string;
  replyToName?: string;
  /** In milliseconds. */
  createdAtTimestamp?: number;
}

/** `score`: the stars of a review. */
type Told = Pick<CommentFields, 'parent' | 'abstract' | 'likeFlag' | 'likeCount' | 'commentCount'> &
  Pick<ReviewFields, 'score'>;

/** A comment of the first level, or a review. */
export interface CommentRow extends Written, Partial<Told & CellProps> {
  /** A comment, unless it says so. */
  commentType?: CommentType;
  parentType?: CommentParentType;
  avatar?: string;
  creatorDetail?: {school?: string};
  createdAt?: DateInput;
  pubTime?: DateInput;
  /** Its first replies, the oldest first. */
  comments?: readonly Reply[];
}

export const typeOfRow = ({commentType = 'comment'}: CommentRow): CommentType => commentType;

/** What a comment stands under: its row knows, else the list. */
export function parentOf({parent, parentType, passedProps}: CommentRow): {id?: string; type: CommentParentType} {
  const {id, type} = passedProps?.parentInfo ?? {};
  return {id: parent ?? id, type: parentType ?? type ?? 'feed'};
}

/** An answer to the comment itself. */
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
