import type {Work} from '@/packages/common/asyncAction';
import type {ParamsOf} from '@/packages/common/contract';
import {fieldsFrom} from '@/packages/common/fields';
import {rowsOf} from '@/packages/common/kinds';
import {sayOnce} from '@/packages/common/sayOnce';
import {activeUserId} from '@/packages/user/selectors/session';
import * as commentApi from '../api/comments';
import {updateOrDeleteRecommendMsg} from '../api/contributions';
import {repostFeed} from '../api/feedReactions';
import {fetchFeedRepostRecords} from '../api/timelines';
import {commentById} from '../model/comment/selectors';
import {TimelineRecordProps} from '../model/records/timeline';
import {timelineById} from '../model/timeline/selectors';

type Sending = Pick<Work<unknown>, 'read' | 'state' | 'getState'>;

const MANY = 100;

export function postComment(work: Sending, request: ParamsOf<'wexaPostComment'>) {
  const {read, state} = work;
  const {parentInfo, commentInfo, repostFlag} = request;
  const {text, replyTo} = commentInfo;
  const writer = activeUserId(state);
  // a reply to a reply stands under the first comment
  const above = parentInfo.type === 'comment' ? parentInfo.parentInfo : undefined;
  const {id, type} = above?.type === 'comment' ? above : parentInfo;
  return sayOnce(
    work,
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

/** How an article was passed on, the latest first. */
const forwardsOf = async ({read}: Pick<Sending, 'read'>, feedId: string) =>
  rowsOf((await read(fetchFeedRepostRecords, {feedId, page: 0, noCache: true})).datas ?? []).map(entry =>
    fieldsFrom(entry, TimelineRecordProps, {}),
  );

export function forwardFeed(work: Sending, request: ParamsOf<'wexaRepostFeed'>) {
  const {state} = work;
  const {feedId, message, syncToCommentFlag, atUsers, groupId} = request;
  const writer = activeUserId(state);
  return sayOnce(
    work,
    {writer, feedId, message, syncToCommentFlag, atUsers, groupId},
    () => repostFeed(request),
    async isRecent => {
      const status = (await forwardsOf(work, feedId))
        .filter(one => one.type === 'repostFeed' && one.sourceId === writer && (one.message ?? '') === message)
        .find(one => isRecent(one.createdAt) && !timelineById(state, one.id).id);
      return status && {code: 0, message: undefined, status};
    },
  );
}

/** Changes the message with which a group recommends an article. Those who follow the group are told once. */
export function changeRecommendation(work: Sending, request: ParamsOf<'wexaUpdateOrDeleteRecommendMsg'>) {
  const {feedId, groupId, recommendMsg} = request;
  return sayOnce(
    work,
    request,
    () => updateOrDeleteRecommendMsg(request),
    async isRecent => {
      const isTold = (await forwardsOf(work, feedId))
        .filter(one => one.type === 'recommendAndRepostFeed' && one.groupId === groupId)
        .some(one => one.message === recommendMsg && isRecent(one.createdAt));
      return isTold ? () => updateOrDeleteRecommendMsg({...request, repostFlag: false}) : undefined;
    },
  );
}
