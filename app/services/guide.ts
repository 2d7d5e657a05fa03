import {Map} from 'immutable';
import {createReducer} from '@/packages/common/actions';

declare module '@/packages/common/state' {
  interface RootState {
    guide: Map<string, any>;
  }
}

/** Which one-time guides were shown. */
export const guideReducer = createReducer<Map<string, any>>(() => Map(), {
  REHYDRATE: (state, restored) => (restored?.guide ? Map<string, any>(Object.entries(restored.guide)) : state),
});
