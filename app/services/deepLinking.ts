import {action, createReducer} from '@/packages/common/actions';
import type {RootState} from '@/packages/common/state';

interface DeepLinking {
  isLaunchByUrl: boolean;
  /** The URL that launched the app. */
  url?: string;
}

declare module '@/packages/common/actions' {
  interface ActionPayloads {
    LAUNCH_BY_DEEP_LINKING: Partial<DeepLinking>;
  }
}

declare module '@/packages/common/state' {
  interface RootState {
    deepLinking: DeepLinking;
  }
}

export const deepLinkingReducer = createReducer<DeepLinking>(() => ({isLaunchByUrl: false, url: undefined}), {
  LAUNCH_BY_DEEP_LINKING: (state, fields) => ({...state, ...fields}),
});
deepLinkingReducer.ownership = {shared: true};

export const changeLinkingState = (payload: Partial<DeepLinking>) => action('LAUNCH_BY_DEEP_LINKING', payload);
export const isLaunchByUrl = (state: RootState) => state.deepLinking?.isLaunchByUrl ?? false;
export const getLinkingUrl = (state: RootState) => state.deepLinking?.url;
