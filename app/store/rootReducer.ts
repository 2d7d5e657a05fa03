import {notificationReducer} from '@/app/services/appState';
import {configReducer} from '@/app/services/config';
import daily from '@/app/services/daily';
import {deepLinkingReducer} from '@/app/services/deepLinking';
import {formReducer} from '@/app/services/form';
import {guideReducer} from '@/app/services/guide/guideReducer';
import {locationReducer} from '@/app/services/location';
import {BATCH, type PlainAction, type Reducer} from '@/packages/common/actions';
import {Cache} from '@/packages/common/cache';
import {logReducer, logReducerKey} from '@/packages/common/log';
import type {RootState} from '@/packages/common/state';
import {contentReducers} from '@/packages/content/model/reducers';
import {messagerReducer} from '@/packages/messaging';
import {reducer as user} from '@/packages/user/reducer';

const {feed, contentList, feedList, comment, corpus, timeline, group, sysBroad} = contentReducers;

/** The slices, in the order in which they are combined. */
const slices = {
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
  daily,
  locationInfo: locationReducer,
} satisfies {[K in keyof RootState]: Reducer<RootState[K]>};

const entries = Object.entries(slices) as [keyof RootState, Reducer<any>][];

function reduceSlices(state: Partial<RootState>, action: PlainAction): RootState {
  let next: any;
  for (const [key, reduce] of entries) {
    const value = reduce(state[key], action);
    if (value === state[key] && key in state) continue;
    next ??= {...state};
    next[key] = value;
  }
  return next ?? state;
}

const reduceBatch = (state: RootState, action: PlainAction): RootState =>
  action.type === BATCH ? action.payload.reduce(reduceBatch, state) : reduceSlices(state, action);

/** An action with an error changes nothing; a batch is reduced as its actions, in order. */
export function rootReducer(state: RootState | undefined, action: PlainAction): RootState {
  action.rootState = state;
  if (action.error) return {...state} as RootState;
  return reduceBatch(state ?? ({} as RootState), action);
}
