export {feedDetailById, reviewDetailById} from './detailViews';
export {
  draftDetailInfoById,
  feedDraftDetailInfoById,
  getFeedReviewDraft,
  getUserFeedReview,
  getUserFeedReviewDetail,
} from './draftViews';
export {FEED_REDUCER_KEY} from './key';
export * from './lookups';
export {feedBaseInfoById, feedDisplayInfoById, statusDetailById} from './views';
