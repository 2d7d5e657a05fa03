import {createCloudCall} from '@/packages/common/cloud/calls';
import type {AnswerOf} from '@/packages/common/contract';
import type {DailyIssue} from '@/packages/common/contract/daily';
import {fieldsFrom} from '@/packages/common/fields';
import {anything, count, parse, parseRequired, text} from '@/packages/common/schemas';
import {Comment} from '../model/records/comment';
import {LikeDetail} from '../model/records/feed/LikeDetail';
import {TimelineRecordProps} from '../model/records/timeline';
import {giftCounts} from './feedGifts';
import {parseParts} from './parts';

/** Returns the liked object as `feed`, `review` or `comment`. */
function likeResult({parent: liked, status}: AnswerOf<'wexaPostLike'>, {parentType}: {parentType: string}) {
  // daily issues are liked through another function
  const parent = liked as Exclude<typeof liked, DailyIssue>;
  return {
    ...(parentType === 'feed' && parseParts({feed: parent}, 'feed')),
    ...(parentType === 'review' && parseParts({review: parent}, 'review')),
    ...(parentType === 'comment' && {comment: Comment.fromCloudFuncResult(parent)}),
    ...parseParts({status}, 'status'),
  };
}

export const postLike = createCloudCall('wexaPostLike', likeResult);
export const postUnlike = createCloudCall('wexaPostUnlike', likeResult);
export const postDeluxeLike = createCloudCall(
  'wexaPostDeluxeLike',
  ({likeDetail, userCount, giftCountDetail, cosumePoint}) => ({
    likeDetail: LikeDetail.fromCloudFuncResult(likeDetail),
    userCount: parse(count, userCount),
    giftCountDetail: parse(giftCounts, giftCountDetail),
    cosumePoint: parse(count, cosumePoint),
  }),
);
export const shareFeed = createCloudCall('wexaShareFeed', ({point}) => ({point: parse(count, point)}));
export const addFeedFav = createCloudCall('wexaAddFeedFav');
export const deleteFeedFav = createCloudCall('wexaDeleteFeedFav');
export const repostFeed = createCloudCall('wexaRepostFeed', ({code, message, status}) => ({
  code: parse(count, code),
  message: text.read(message),
  status: fieldsFrom(parseRequired(anything, status) as typeof status, TimelineRecordProps, {}),
}));
