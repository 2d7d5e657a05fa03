import {dailyReducer} from '@/app/scenes/Daily/data/dailyReducer';
import {notificationReducer} from '@/app/services/appState';
import {configReducer} from '@/app/services/config';
import {deepLinkingReducer} from '@/app/services/deepLinking';
import {formReducer} from '@/app/services/form';
import {guideReducer} from '@/app/services/guide/guideReducer';
import {locationReducer} from '@/app/services/location';
import type {Reducer} from '@/packages/common/actions';
import {Cache} from '@/packages/common/cache';
import {logReducer, logReducerKey} from '@/packages/common/log';
import {combineSlices} from '@/packages/common/slices';
import type {RootState} from '@/packages/common/state';
import {contentReducers} from '@/packages/content/model/reducers';
import {messagerReducer} from '@/packages/messaging/MessengerReducers';
import {reducer as user} from '@/packages/user/reducer';

const {feed, contentList, feedList, comment, corpus, timeline, group, sysBroad} = contentReducers;

export const rootReducer = combineSlices({
  user,
  REALTIME: messagerReducer,
  form: formReducer,
  feed,
  contentList,
  feedList,
  comment,
  corpus,
  timeline,
  [Cache.reducerKey]: Cache.reducer,
  group,
  sysBroad,
  config: configReducer,
  [logReducerKey]: logReducer,
  guide: guideReducer,
  notification: notificationReducer,
  deepLinking: deepLinkingReducer,
  daily: dailyReducer,
  locationInfo: locationReducer,
} satisfies {[K in keyof RootState]: Reducer<RootState[K]>});
