import type {AnswerOf} from '@/packages/common/contract';
import {Comment} from '../model/records/comment';
import {LikeDetail} from '../model/records/feed/LikeDetail';
import {calling} from './calls';
import {partsOf} from './parts';

/** What was liked, under the name of its kind. */
function likeResult({parent, status}: AnswerOf<'wexaPostLike'>, {parentType}: {parentType: string}) {
  return {
    ...(parentType === 'feed' && partsOf({feed: parent}, 'feed')),
    ...(parentType === 'review' && partsOf({review: parent}, 'review')),
    ...(parentType === 'comment' && {comment: Comment.fromCloudFuncResult(parent)}),
    ...partsOf({status}, 'status'),
  };
}

export const postLike = calling('wexaPostLike', likeResult);
export const postUnlike = calling('wexaPostUnlike', likeResult);
export const postDeluxeLike = calling('wexaPostDeluxeLike', answer => ({
  ...answer,
  likeDetail: LikeDetail.fromCloudFuncResult(answer.likeDetail),
}));
export const shareFeed = calling('wexaShareFeed');
export const addFeedFav = calling('wexaAddFeedFav');
export const deleteFeedFav = calling('wexaDeleteFeedFav');
export const repostFeed = calling('wexaRepostFeed');
