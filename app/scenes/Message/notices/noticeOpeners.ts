import type {CommentType} from '@/app/cells/comments/comment';
import {open} from '@/app/router';
import type {CommentParentType} from '@/packages/common/contract/feedShapes';
import type {LinkSegment} from '@/packages/common/contract/shapes';
import type {NoticeFacts} from './notice';
import {noticeAttribution} from './notifyLink';

/** Opens what a notice is about. Undefined if the notice lacks the ids. */
type Opener = (() => void) | undefined;

/** Opens the liked article. If a comment was liked, the comment's page opens on top. */
export function likeNoticeOpener(facts: NoticeFacts): Opener {
  const {feedId, groupId, parentId, parentType, giftType, userId, nickname} = facts;
  const hasComment = parentId && parentId !== feedId;
  const parentInfo = groupId ? ({id: groupId, type: 'group'} as const) : ({id: feedId, type: 'feed'} as const);
  if (!feedId && !(groupId && hasComment)) return undefined;
  return () => {
    if (feedId) {
      const sender = {giftType, senderId: userId, senderNickname: nickname};
      open('FEED_DETAIL', {feedId, feedType: 'article', ...sender, from: noticeAttribution('feed')});
    }
    if (hasComment) open('COMMENT_DETAIL', {id: parentId, commentType: parentType as CommentType, parentInfo});
  };
}

/**
 * Describes the daily report or group where the comment was written. Replies from the opened page include this data.
 */
function payloadOf(notifyLink: LinkSegment[] = []): object {
  const place = notifyLink.findLast(({jumpType}) => jumpType === 'dailyReport' || jumpType === 'group');
  if (!place) return {};
  const {text, jumpId, jumpType} = place;
  return jumpType === 'group'
    ? {groupName: text, title: text, groupId: jumpId}
    : {reportName: text, reportId: jumpId, reportType: 'DAILY'};
}

/**
 * Opens the new comment, or the comment, review or timeline entry that it replies to. `notifyLink[2]` links to the
 * article, group or report under which the comment was written.
 */
export function commentNoticeOpener(facts: NoticeFacts): Opener {
  const {id, parentType, parentId, notifyLink, userId, avatar, nickname} = facts;
  if (parentType === 'status') return parentId ? () => open('TIME_LINE_DETAIL', {statusId: parentId}) : undefined;
  const isReply = parentType === 'review' || parentType === 'comment';
  const thread = isReply && notifyLink?.[2]?.jumpId ? notifyLink[2] : undefined;
  const target = isReply ? parentId : id;
  if (!target) return undefined;
  return () =>
    open('COMMENT_DETAIL', {
      id: target,
      commentType: parentType === 'review' ? 'review' : 'comment',
      notifyPayload: payloadOf(notifyLink),
      creator: {id: userId, avatar, nickname},
      avatar,
      nickname,
      parentInfo: thread
        ? {id: thread.jumpId, type: thread.jumpType as CommentParentType}
        : {id: parentId, type: parentType},
    });
}

export const reviewNoticeOpener = ({id, feedId}: NoticeFacts): Opener =>
  id ? () => open('COMMENT_DETAIL', {id, commentType: 'review', parentInfo: {id: feedId, type: 'feed'}}) : undefined;

/** Opens the timeline entry that mentions the user, or the comment or review that concerns him. */
export function statusNoticeOpener(facts: NoticeFacts): Opener {
  const {type, parentType, parentId, id, userId, avatar, nickname} = facts;
  const isCommentOrReview = type === 'comment' || type === 'review';
  if (type === 'atUser' || parentType === 'status') {
    const statusId = facts.statusId || parentId;
    return statusId ? () => open('TIME_LINE_DETAIL', {statusId}) : undefined;
  }
  if (!isCommentOrReview || !parentId) return undefined;
  if (parentType === 'dailyReport') {
    return () =>
      open('COMMENT_LIST', {
        isGroupAdmin: false,
        parentInfo: {id: parentId, type: parentType},
        title: '日报反馈',
        placeholder: '输入内容参加评论…',
        from: {source: 'dailyReport', subSource: '', objectId: parentId},
      });
  }
  if (parentType === 'group') {
    const {groupType: subType, groupName: name} = facts;
    return () => open('COMMENT_LIST', {parentInfo: {type: parentType, id: parentId, subType, name}});
  }
  if (!id) return undefined;
  return () =>
    open('COMMENT_DETAIL', {
      id,
      commentType: type,
      creator: {id: userId, avatar, nickname},
      avatar,
      nickname,
      parentInfo: {id: parentId, type: parentType},
    });
}
