import {calling} from '@/packages/common/cloud/calls';
import type {AnswerOf} from '@/packages/common/contract';
import type {DailyIssue} from '@/packages/common/contract/daily';
import {fieldsFrom} from '@/packages/common/fields';
import {anything, count, need, take, text} from '@/packages/common/kinds';
import {Comment} from '../model/records/comment';
import {LikeDetail} from '../model/records/feed/LikeDetail';
import {TimelineRecordProps} from '../model/records/timeline';
import {giftCounts} from './feedGifts';
import {partsOf} from './parts';

/** What was liked, under the name of its kind. */
function likeResult({parent: liked, status}: AnswerOf<'wexaPostLike'>, {parentType}: {parentType: string}) {
  // daily issues are liked elsewhere
  const parent = liked as Exclude<typeof liked, DailyIssue>;
  return {
    ...(parentType === 'feed' && partsOf({feed: parent}, 'feed')),
    ...(parentType === 'review' && partsOf({review: parent}, 'review')),
    ...(parentType === 'comment' && {comment: Comment.fromCloudFuncResult(parent)}),
    ...partsOf({status}, 'status'),
  };
}

export const postLike = calling('wexaPostLike', likeResult);
export const postUnlike = calling('wexaPostUnlike', likeResult);
export const postDeluxeLike = calling(
  'wexaPostDeluxeLike',
  ({likeDetail, userCount, giftCountDetail, cosumePoint}) => ({
    likeDetail: LikeDetail.fromCloudFuncResult(likeDetail),
    userCount: take(count, userCount),
    giftCountDetail: take(giftCounts, giftCountDetail),
    cosumePoint: take(count, cosumePoint),
  }),
);
export const shareFeed = calling('wexaShareFeed', ({point}) => ({point: take(count, point)}));
export const addFeedFav = calling('wexaAddFeedFav');
export const deleteFeedFav = calling('wexaDeleteFeedFav');
export const repostFeed = calling('wexaRepostFeed', ({code, message, status}) => ({
  code: take(count, code),
  message: text.read(message),
  status: fieldsFrom(need(anything, status) as typeof status, TimelineRecordProps, {}),
}));
