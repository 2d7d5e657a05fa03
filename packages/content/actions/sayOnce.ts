import type {Work} from '@/packages/common/asyncAction';
import type {ParamsOf} from '@/packages/common/contract';
import {timeOf} from '@/packages/common/dateFormat';
import {fieldsFrom} from '@/packages/common/fields';
import {rowsOf} from '@/packages/common/kinds';
import {activeUserId} from '@/packages/user/selectors/session';
import * as commentApi from '../api/comments';
import {repostFeed} from '../api/feedReactions';
import {fetchFeedRepostRecords} from '../api/timelines';
import {commentById} from '../model/comment/selectors';
import {TimelineRecordProps} from '../model/records/timeline';
import {timelineById} from '../model/timeline/selectors';

type Sending = Pick<Work<unknown>, 'read' | 'state'>;

/** When words were first sent that nobody answered; they may have arrived or not. */
const unanswered = new Map<string, number>();

/** The clocks of the device and of the backend may differ a little. Where they differ more, words are said twice. */
const SKEW = 60_000;
const MANY = 100;
const NO_ANSWER = -1;

/**
 * Words that may have arrived although their answer was lost are looked for before they go out again. Better say them
 * twice than never: only what is new to this device and the same in everything counts as found.
 */
async function sayOnce<A>(
  said: object,
  send: () => Promise<A>,
  find: (isRecent: (time?: string) => boolean) => Promise<A | undefined>,
): Promise<A> {
  const key = JSON.stringify(said);
  const before = unanswered.get(key);
  const sentAt = before ?? Date.now();
  const found =
    before &&
    (await find(time => timeOf(time) > sentAt - SKEW).catch(error => {
      if (error?.code === NO_ANSWER) throw error;
      return undefined;
    }));
  try {
    const answer = found || (await send());
    unanswered.delete(key);
    return answer;
  } catch (error: any) {
    // a refusal is an answer too
    if (error?.code > 0) unanswered.delete(key);
    else unanswered.set(key, sentAt);
    throw error;
  }
}

export function postComment({read, state}: Sending, request: ParamsOf<'wexaPostComment'>) {
  const {parentInfo, commentInfo, repostFlag} = request;
  const {text, replyTo} = commentInfo;
  const writer = activeUserId(state);
  // a reply to a reply stands under the first comment
  const above = parentInfo.type === 'comment' ? parentInfo.parentInfo : undefined;
  const {id, type} = above?.type === 'comment' ? above : parentInfo;
  return sayOnce(
    {writer, to: parentInfo.id, commentInfo, repostFlag},
    () => commentApi.postComment(request),
    async isRecent => {
      const asked = {parentInfo: {id, type}, page: 0, pageSize: MANY, noCache: true};
      const answer = await read(commentApi.fetchCommentsByParent, asked);
      const comment = commentApi
        .parseIncomingCommentsByParent(answer, asked)
        .comments.filter(one => one.creatorId === writer && one.text === text && one.replyTo === replyTo)
        .find(one => isRecent(one.createdAt) && !commentById(state, one.id).id);
      return comment && {comment, point: 0};
    },
  );
}

export function forwardFeed({read, state}: Sending, request: ParamsOf<'wexaRepostFeed'>) {
  const {feedId, message, syncToCommentFlag, atUsers, groupId} = request;
  const writer = activeUserId(state);
  return sayOnce(
    {writer, feedId, message, syncToCommentFlag, atUsers, groupId},
    () => repostFeed(request),
    async isRecent => {
      const {datas} = await read(fetchFeedRepostRecords, {feedId, page: 0, noCache: true});
      const status = rowsOf(datas ?? [])
        .map(entry => fieldsFrom(entry, TimelineRecordProps, {}))
        .filter(one => one.type === 'repostFeed' && one.sourceId === writer && (one.message ?? '') === message)
        .find(one => isRecent(one.createdAt) && !timelineById(state, one.id).id);
      return status && {code: 0, message: undefined, status};
    },
  );
}
