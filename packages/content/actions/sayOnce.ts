import type {Work} from '@/packages/common/asyncAction';
import type {ParamsOf} from '@/packages/common/contract';
import {timeOf} from '@/packages/common/dateFormat';
import {fieldsFrom} from '@/packages/common/fields';
import {rowsOf} from '@/packages/common/kinds';
import {activeUserId} from '@/packages/user/selectors/session';
import * as commentApi from '../api/comments';
import {repostFeed} from '../api/feedReactions';
import {fetchFeedRepostRecords} from '../api/timelines';
import {TimelineRecordProps} from '../model/records/timeline';

type Sending = Pick<Work<unknown>, 'read' | 'state'>;

/** When words were sent that nobody answered; they may have arrived or not. */
const unanswered = new Map<string, number>();

/** The clocks of the device and of the backend may differ. */
const SKEW = 3_600_000;
const MANY = 100;

/** Words that may have arrived although their answer was lost are looked for before they go out again. */
async function sayOnce<A>(
  said: (string | undefined)[],
  send: () => Promise<A>,
  find: (isRecent: (time?: string) => boolean) => Promise<A | undefined>,
): Promise<A> {
  const key = JSON.stringify(said);
  const sentAt = unanswered.get(key);
  const found = sentAt && (await find(time => timeOf(time) > sentAt - SKEW));
  try {
    const answer = found || (await send());
    unanswered.delete(key);
    return answer;
  } catch (error: any) {
    // a refusal is an answer too
    if (error?.code > 0) unanswered.delete(key);
    else unanswered.set(key, sentAt ?? Date.now());
    throw error;
  }
}

export function postComment({read, state}: Sending, request: ParamsOf<'wexaPostComment'>) {
  const {parentInfo, commentInfo} = request;
  const writer = activeUserId(state);
  // a reply to a reply stands under the first comment
  const above = parentInfo.type === 'comment' ? parentInfo.parentInfo : undefined;
  const {id, type} = above?.type === 'comment' ? above : parentInfo;
  return sayOnce(
    [writer, parentInfo.id, commentInfo.text],
    () => commentApi.postComment(request),
    async isRecent => {
      const asked = {parentInfo: {id, type}, page: 0, pageSize: MANY, noCache: true};
      const answer = await read(commentApi.fetchCommentsByParent, asked);
      const comment = commentApi
        .parseIncomingCommentsByParent(answer, asked)
        .comments.find(one => one.creatorId === writer && one.text === commentInfo.text && isRecent(one.createdAt));
      return comment && {comment, point: 0};
    },
  );
}

export function forwardFeed({read, state}: Sending, request: ParamsOf<'wexaRepostFeed'>) {
  const {feedId, message} = request;
  const writer = activeUserId(state);
  return sayOnce(
    [writer, feedId, 'forward', message],
    () => repostFeed(request),
    async isRecent => {
      const {datas} = await read(fetchFeedRepostRecords, {feedId, page: 0, noCache: true});
      const status = rowsOf(datas ?? [])
        .map(entry => fieldsFrom(entry, TimelineRecordProps, {}))
        .find(one => one.sourceId === writer && (one.message ?? '') === message && isRecent(one.createdAt));
      return status && {code: 0, message: undefined, status};
    },
  );
}
