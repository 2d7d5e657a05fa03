import {Map} from 'immutable';
import {createReducer} from '@/packages/common/actions';

declare module '@/packages/common/state' {
  interface RootState {
    daily: Map<string, any>;
  }
}

/** The daily reading issues. */
export const dailyReducer = createReducer<Map<string, any>>(() => Map(), {});
dailyReducer.ownership = {shared: true};
