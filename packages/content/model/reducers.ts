import {commentReducer} from './comment/reducer';
import {corpusReducer} from './corpus/reducer';
import {feedReducer} from './feed/reducer';
import {groupReducer} from './group/reducer';
import {contentListReducer} from './lists/contentList/reducer';
import {feedListReducer} from './lists/feedList/reducer';
import {sysBroadReducer} from './sysBroad/reducer';
import {timelineReducer} from './timeline/reducer';

export {
  commentReducer,
  contentListReducer,
  corpusReducer,
  feedListReducer,
  feedReducer,
  groupReducer,
  sysBroadReducer,
  timelineReducer,
};

export const contentReducers = {
  feed: feedReducer,
  feedList: feedListReducer,
  contentList: contentListReducer,
  comment: commentReducer,
  corpus: corpusReducer,
  timeline: timelineReducer,
  sysBroad: sysBroadReducer,
  group: groupReducer,
};
