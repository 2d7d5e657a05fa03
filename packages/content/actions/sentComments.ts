import type {Work} from '@/packages/common/asyncAction';
import type {ParamsOf} from '@/packages/common/contract';
import {timeOf} from '@/packages/common/dateFormat';
import {activeUserId} from '@/packages/user/selectors/session';
import * as api from '../api/comments';

type Request = ParamsOf<'wexaPostComment'>;

/** When comments were sent that nobody answered; until then they may have arrived or not. */
const unanswered = new Map<string, number>();

/** The clocks of the device and of the backend may differ. */
const SKEW = 3_600_000;
const MANY = 100;

/** Posts a comment. Words that may have arrived although their answer was lost are looked for before they go out again. */
export async function postComment({read, state}: Pick<Work<unknown>, 'read' | 'state'>, request: Request) {
  const {parentInfo, commentInfo} = request;
  const writer = activeUserId(state);
  const key = JSON.stringify([writer, parentInfo.id, commentInfo.text]);
  const sentAt = unanswered.get(key);

  /** A reply to a reply stands under the first comment. */
  async function findSent(since: number) {
    const above = parentInfo.type === 'comment' ? parentInfo.parentInfo : undefined;
    const {id, type} = above?.type === 'comment' ? above : parentInfo;
    const asked = {parentInfo: {id, type}, page: 0, pageSize: MANY, noCache: true};
    const {comments} = api.parseIncomingCommentsByParent(await read(api.fetchCommentsByParent, asked), asked);
    return comments.find(
      ({creatorId, text, createdAt}) =>
        creatorId === writer && text === commentInfo.text && timeOf(createdAt) > since - SKEW,
    );
  }

  const sent = sentAt && (await findSent(sentAt));
  if (sent) {
    unanswered.delete(key);
    return {comment: sent, point: 0};
  }
  try {
    const answer = await api.postComment(request);
    unanswered.delete(key);
    return answer;
  } catch (error: any) {
    // a refusal is an answer too
    if (error?.code > 0) unanswered.delete(key);
    else unanswered.set(key, sentAt ?? Date.now());
    throw error;
  }
}
