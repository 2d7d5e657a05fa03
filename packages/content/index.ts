import {init} from './client';

export * from './actions';
export {parseIncomingUserFeeds} from './api/feedLists';
export {parseIncomingFeedContent, parseIncomingFeedReviews} from './api/feedReading';
export {FeedListContainer} from './containers/FeedListContainer';
export {MemoizeFeedContainer} from './containers/MemoizeFeedContainer';
export * from './model/comment/selectors';
export * from './model/corpus/selectors';
export * from './model/feed/selectors';
export * from './model/group/selectors';
export * from './model/lists/contentList/selectors';
export * from './model/lists/feedList/selectors';
export {getContentFlowDataKey} from './model/lists/keys/contentFlowKeys';
export {getRankDataKey} from './model/lists/keys/rankKeys';
export {getRecDataKey} from './model/lists/keys/recommendationKeys';
export * from './model/memo/base';
export * from './model/memo/views';
export * from './model/persistTransforms';
export * from './model/records';
export {parseIncomingSchoolInfo} from './model/records/group/SchoolInfo';
export * from './model/reducers';
export * from './model/sysBroad/selectors';
export * from './model/timeline/selectors';
export {getFeedMarkups} from './model/utils/configSelectors';

export default {init};
