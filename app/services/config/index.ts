import {osName} from '@/app/platform/os';
import {action, createReducer, type Thunk} from '@/packages/common/actions';
import type {AnswerOf} from '@/packages/common/contract';
import {plain} from '@/packages/common/plain';
import {flag, object, rowsOf, textOrEmpty} from '@/packages/common/schemas';
import type {RootState} from '@/packages/common/state';
import {registerPreload} from '@/packages/user/actions/preload';
import {activeUserId, userInfoById} from '@/packages/user/selectors/session';
import {isPropsEqual} from '../changes';
import {runCloudFunc} from '../cloud';
import {Config, initialConfig} from './records';

declare module '@/packages/common/actions' {
  interface ActionPayloads {
    CONFIG_UPDATE: object | undefined;
    UPDATE_THIRD_APP_INSTALLED: {thirdAppInstalled: {isInstallQQ?: string; isInstallWechat?: string}};
  }
}

declare module '@/packages/common/state' {
  interface RootState {
    config: Config;
  }
}

/** Reads a new configuration. Returns the old object if the new one can't be read or is equal. */
function rebuilt(config: Config, raw: object): Config {
  try {
    const next = Config.from(raw);
    // despite its name, `isPropsEqual` returns whether something has changed
    return isPropsEqual(plain(config), undefined, plain(next)) ? next : config;
  } catch {
    return config;
  }
}

export const configReducer = createReducer<Config>(initialConfig, {
  CONFIG_UPDATE: (config, raw) =>
    raw ? rebuilt(config, {...raw, thirdAppInstalled: config.thirdAppInstalled}) : config,
  UPDATE_THIRD_APP_INSTALLED: (config, {thirdAppInstalled}) => config.set('thirdAppInstalled', thirdAppInstalled),
  REHYDRATE: (config, restored) => (restored?.config ? rebuilt(config, restored.config) : config),
});
configReducer.ownership = {shared: true};

export const updateConfig = (payload: object) => action('CONFIG_UPDATE', payload);
export const updateThirdAppInstalledAction = (payload: {thirdAppInstalled: object}) =>
  action('UPDATE_THIRD_APP_INSTALLED', payload);

/** Fails if the response has no `homeTabs`: an incomplete response must not replace the old configuration. */
async function load(userId?: string) {
  const answer = await runCloudFunc('wexaFetchHomePageConfig', {userId, platform: osName});
  rowsOf(answer?.mainPage?.homeTabs);
  return answer;
}

registerPreload('fetchConfig', {load, actions: answer => [updateConfig(answer)]});

/** Fetches the configuration of the pages. Returns false if that fails; the old configuration then stays. */
export const fetchConfig =
  ({onLoaded}: {onLoaded?: () => void} = {}): Thunk<Promise<boolean>> =>
  async (dispatch, getState) => {
    let isFetched = false;
    try {
      dispatch(updateConfig(await load(activeUserId(getState()))));
      isFetched = true;
    } catch {
      // the pages keep the old configuration
    }
    onLoaded?.();
    return isFetched;
  };

const newVersion = object<AnswerOf<'wexaIsHaveNewVersion'>>({
  forceUpdate: flag,
  canUpdate: flag,
  updateDesc: textOrEmpty,
  url: textOrEmpty,
});

/** Returns whether the app can or must be updated, with a description and a URL. Undefined if the request fails. */
export const isHaveNewVersion = (params: {version: string}) =>
  runCloudFunc('wexaIsHaveNewVersion', params).then(newVersion.read, () => undefined);

const noItems: any[] = [];

function byUserType(choices: any, state: RootState, userId?: string): any[] {
  const type = userInfoById(state, userId ?? activeUserId(state))?.type;
  return plain(choices)?.[type === 'teacher' ? 'teacher' : 'non-teacher'] ?? noItems;
}

export const getConfig = (state: RootState) => plain(state.config);
/** The sections of the platform (plates) that a new column can belong to. */
export const getCreateColumnTag = (state: RootState) => byUserType(state.config.createColumnTag, state);
/** The required tags of an article, which depend on its author's type. */
export const getPostFeedTag = (state: RootState, userId?: string) =>
  byUserType(state.config.postFeedTags, state, userId);
export const getPublishTags = (state: RootState): any[] => plain(state.config.categoryTags) ?? noItems;
export const getAutoContributionPlateIds = (state: RootState) => plain<string[]>(state.config.autoContributePlateIds);
export const getShareViaWeapp = (state: RootState) => state.config.shareViaWeapp;
export const getGroupConfig = (state: RootState) => plain(state.config.group);
export const getRankingListConfig = (state: RootState) => plain<any[]>(state.config.ranking);
export const getFeedbackGroupId = (state: RootState) => state.config.feedbackGroupId;
export const getStarDescription = (state: RootState) => state.config.starDesc;
