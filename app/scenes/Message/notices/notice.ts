import type {CommentParentType} from '@/packages/common/contract/feedShapes';
import type {LinkSegment} from '@/packages/common/contract/shapes';
import type {MessageFields} from '@/packages/messaging/records/Message';

/** The content of a notice. Its type decides which fields are set. */
export interface NoticeFacts {
  /** The whole sentence, written by the backend, in parts with and without links. */
  notifyLink?: LinkSegment[];
  userId?: string;
  nickname?: string;
  gender?: number;
  avatar?: string;
  feedId?: string;
  title?: string;
  /** The id of the new comment or review. */
  id?: string;
  content?: string;
  parentType?: CommentParentType;
  parentId?: string;
  type?: string;
  statusId?: string;
  groupId?: string;
  groupType?: string;
  groupName?: string;
  reviewScore?: string;
  likeType?: number;
  giftType?: string;
  giftName?: string;
  point?: number;
  reportId?: string;
  typeLabel?: string;
  reason?: string;
}

export type Notice = Pick<MessageFields, 'timestamp' | 'text' | 'attributes'>;

export const factsOf = ({attributes}: Notice): NoticeFacts => attributes.attrs ?? {};

export const toSegments = (...parts: (string | LinkSegment)[]): LinkSegment[] =>
  parts.map(part => (typeof part === 'string' ? {text: part} : part));

export const senderLink = ({userId, nickname = ''}: NoticeFacts): LinkSegment => ({
  text: `${nickname} `,
  jumpType: 'user',
  jumpId: userId,
});

export const articleLink = ({feedId, title = ''}: NoticeFacts, end = ''): LinkSegment => ({
  text: title.trim() + end,
  jumpType: 'feed',
  jumpId: feedId,
});
