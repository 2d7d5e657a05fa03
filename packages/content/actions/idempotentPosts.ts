import type {ActionContext} from '@/packages/common/asyncAction';
import type {ParamsOf} from '@/packages/common/contract';
import {MAX_LENGTHS} from '@/packages/common/contract/limits';
import {fieldsFrom} from '@/packages/common/fields';
import {rowsOf} from '@/packages/common/schemas';
import {type IsRecent, rethrowIfNoResponse, sendOnce} from '@/packages/common/sendOnce';
import type {RootState} from '@/packages/common/state';
import {trimString} from '@/packages/common/trimString';
import {activeUserId, userInfoById} from '@/packages/user/selectors/session';
import * as commentApi from '../api/comments';
import {updateOrDeleteRecommendMsg} from '../api/contributions';
import {repostFeed} from '../api/feedReactions';
import {fetchFeedRepostRecords} from '../api/timelines';
import {commentById} from '../model/comment/selectors';
import {feedById} from '../model/feed/lookups';
import {getGroupById} from '../model/group/selectors/groups';
import {TimelineRecordProps} from '../model/records/timeline';
import {timelineById} from '../model/timeline/selectors';

type Sending = Pick<ActionContext<unknown>, 'read' | 'state' | 'getState'>;
type ParentInfo = ParamsOf<'wexaPostComment'>['parentInfo'];

const MANY = 100;

/** The commented group or article, as the notice about the comment names it. */
function noticeSubjectOf(state: RootState, {parentInfo, ...itself}: ParentInfo): object {
  const {id, type} = parentInfo ?? itself;
  if (type === 'group') {
    const {id: groupId = id, subType: groupType, name, abstUser} = getGroupById(state, id);
    return {groupId, groupType, name, abstUser};
  }
  if (type !== 'feed') return {};
  const {id: feedId = id, feedType, title, abstract} = feedById(state, id);
  return {title: feedType === 'article' ? title : abstract, feedId, feedType};
}

export function notifyPayloadOf(state: RootState, parentInfo: ParentInfo, given?: object): object {
  const userId = activeUserId(state);
  const {avatar, nickname} = userInfoById(state, userId);
  return {...given, userId, avatar, nickname, ...noticeSubjectOf(state, parentInfo)};
}

/** The active user's recent comments with this text. */
async function findComments(
  {read, state}: Sending,
  {id, type}: ParentInfo,
  {text, replyTo}: {text: string; replyTo?: string},
  isRecent: IsRecent,
) {
  const writer = activeUserId(state);
  const asked = {parentInfo: {id, type}, page: 0, pageSize: MANY, noCache: true};
  const answer = await read(commentApi.fetchCommentsByParent, asked);
  return commentApi
    .parseIncomingCommentsByParent(answer, asked)
    .comments.filter(one => one.creatorId === writer && one.text === text && one.replyTo === replyTo)
    .filter(({createdAt}) => isRecent(createdAt));
}

/** The newest forwards of an article. Only the first page is fetched. */
const forwardsOf = async ({read}: Pick<Sending, 'read'>, feedId: string) =>
  rowsOf((await read(fetchFeedRepostRecords, {feedId, page: 0, noCache: true})).datas ?? []).map(entry =>
    fieldsFrom(entry, TimelineRecordProps, {}),
  );

/** The active user's recent forwards of an article with one of these messages. */
async function findForwards(work: Sending, feedId: string, types: string[], messages: string[], isRecent: IsRecent) {
  const writer = activeUserId(work.state);
  return (await forwardsOf(work, feedId)).filter(
    ({type = '', sourceId, message = '', createdAt}) =>
      types.includes(type) && sourceId === writer && messages.includes(message) && isRecent(createdAt),
  );
}

/**
 * Returns `found`, an earlier comment or forward, after its missing part was sent (`rest`). Rejects if `rest` gets no
 * response, but not if the backend refuses it.
 */
async function withRest<A>(found: A, rest: Promise<unknown>): Promise<A> {
  await rest.catch(rethrowIfNoResponse);
  return found;
}

export function postCommentOnce(work: Sending, request: ParamsOf<'wexaPostComment'>) {
  const {parentInfo, commentInfo, repostFlag} = request;
  const {text, abstract, atUsers} = commentInfo;
  // the backend stores a reply to a reply under the first-level comment
  const above = parentInfo.type === 'comment' ? parentInfo.parentInfo : undefined;
  const place = above?.type === 'comment' ? above : parentInfo;
  const feedId = parentInfo.type === 'feed' ? parentInfo.id : request.feedId;
  return sendOnce(
    work,
    {writer: activeUserId(work.state), to: parentInfo.id, commentInfo},
    () => commentApi.postComment(request),
    async isRecent => {
      const comments = await findComments(work, place, commentInfo, isRecent);
      // a comment that this device has already stored is an earlier one with the same text
      const comment = comments.find(({id}) => !commentById(work.state, id).id);
      const found = comment && {comment, point: 0};
      if (!found || !repostFlag || !feedId) return found;
      // the comment was stored, but its forward may be missing: the first try may not have asked for one
      const message = text.length > MAX_LENGTHS.repost ? abstract : text;
      const types = ['commentAndRepostFeed', 'repostFeed'];
      const forwards = await findForwards(work, feedId, types, [text, message], isRecent).catch(rethrowIfNoResponse);
      return forwards?.length
        ? found
        : () => withRest(found, repostFeed({feedId, message, syncToCommentFlag: false, atUsers}));
    },
  );
}

export function forwardFeedOnce(work: Sending, request: ParamsOf<'wexaRepostFeed'>) {
  const {state} = work;
  const {feedId, message, syncToCommentFlag, atUsers, groupId} = request;
  return sendOnce(
    work,
    {writer: activeUserId(state), feedId, message, atUsers, groupId},
    () => repostFeed(request),
    async isRecent => {
      const forwards = await findForwards(work, feedId, ['repostFeed'], [message], isRecent);
      const status = forwards.find(({id}) => !timelineById(state, id).id);
      const found = status && {code: 0 as const, message: undefined, status};
      if (!found || !syncToCommentFlag || !message) return found;
      // the forward was stored, but its comment may be missing: the first try may not have asked for one
      const parentInfo = {id: feedId, type: 'feed'} as const;
      const comments = await findComments(work, parentInfo, {text: message}, isRecent).catch(rethrowIfNoResponse);
      const commentInfo = {
        text: message,
        abstract: trimString(message, MAX_LENGTHS.abstract),
        parentType: 'feed',
        atUsers,
      } as const;
      const notifyPayload = notifyPayloadOf(state, parentInfo);
      return comments?.length
        ? found
        : () => withRest(found, commentApi.postComment({parentInfo, commentInfo, notifyPayload}));
    },
  );
}

/** The recent timeline entries that notified a group's followers of a recommendation. */
export const fetchRecentGroupForwards = async (
  work: Pick<Sending, 'read'>,
  feedId: string,
  groupId: string,
  isRecent: IsRecent,
) =>
  (await forwardsOf(work, feedId)).filter(
    one => one.type === 'recommendAndRepostFeed' && one.groupId === groupId && isRecent(one.createdAt),
  );

/** Changes the message of a recommendation. A retry doesn't notify the group's followers again. */
export function changeRecommendationOnce(work: Sending, request: ParamsOf<'wexaUpdateOrDeleteRecommendMsg'>) {
  const {feedId, groupId, recommendMsg} = request;
  return sendOnce(
    work,
    request,
    () => updateOrDeleteRecommendMsg(request),
    async isRecent => {
      const told = await fetchRecentGroupForwards(work, feedId, groupId, isRecent);
      return told.some(({message}) => message === recommendMsg)
        ? () => updateOrDeleteRecommendMsg({...request, repostFlag: false})
        : undefined;
    },
  );
}
