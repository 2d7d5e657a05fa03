import {Linking} from 'react-native';
import type {Attribution} from '@/app/constants/attribution';
import {WEB_WHITE_LIST} from '@/app/environment';
import {isWebUrl} from '@/app/platform/webUrl';
import {open} from '@/app/router';
import type {RootState} from '@/packages/common/state';
import {isUserLogined} from '@/packages/user/selectors/session';
import {getStore} from './currentStore';
import {changeLinkingState, getLinkingUrl, isLaunchByUrl} from './deepLinking';
import {createMatcher} from './linkPatterns';

/**
 * A URL that matches a route: the values of its parameters, or the match of the route's regular expression. `statFrom`
 * says where the user opened the URL.
 */
export interface LinkMatch {
  scheme: string;
  statFrom: Attribution;
  path?: string;
  match?: RegExpExecArray;
  [parameter: string]: any;
}

export interface DeepLinkRoute {
  /** The parameter in "/feed/:id" matches the whole rest of the path, whose slashes are removed. */
  path: string | RegExp;
  callBack: (match: LinkMatch, getState: () => RootState) => unknown;
  shouldLogin?: boolean;
  /** Matches the path together with its query and fragment, which are cut off otherwise. */
  needUrlQuery?: boolean;
}

interface Route {
  find: ReturnType<typeof createMatcher>;
  needUrlQuery?: boolean;
  callback: (match: LinkMatch) => unknown;
}

interface Opening {
  url?: string;
  title?: string;
  /** Also opens web pages outside of `WEB_WHITE_LIST`. */
  showInWeb?: boolean;
  statFrom?: Attribution;
  bannerImage?: string;
  /** Opens a web page in the scene `WEB_LINKING`, where it can exchange messages with the app. */
  useWebLinking?: boolean;
}

const APP_SCHEME = 'appwexa://';

let table: DeepLinkRoute[] = [];
let schemes: string[] = [];
let routes: Route[] = [];

/** Sets the table of links. Called at the app start, because services can't import the scenes that links open. */
export const registerLinks = (links: DeepLinkRoute[]) => {
  table = links;
};

/** Opens the scene or web page that a URL points to. */
export const LinkRouter = {
  initLinking(store: {getState(): RootState}) {
    schemes = [APP_SCHEME, ...WEB_WHITE_LIST];
    routes = table.map(({path, callBack, shouldLogin, needUrlQuery}) => ({
      find: createMatcher(path),
      needUrlQuery,
      callback: match =>
        shouldLogin && !isUserLogined(store.getState())
          ? open('LOGIN_VIEW', {type: 'push'})
          : callBack(match, store.getState),
    }));
  },

  resetRoutes() {
    routes = [];
  },

  resetSchemes() {
    schemes = [];
  },

  async openLinkingUrl({url, title = '', showInWeb, statFrom = {}, bannerImage, useWebLinking}: Opening) {
    if (!url || !(await canOpen(url)) || openRoute(url, statFrom)) return;
    const isOurSite = schemes.some(scheme => scheme !== APP_SCHEME && url.startsWith(scheme));
    if (!isWebUrl(url) || !(isOurSite || showInWeb)) return;
    if (useWebLinking) open('WEB_LINKING', {url});
    else open('BANNER_DETAIL', {url, title, bannerImage});
  },
};

export const redirect = (url?: string, title?: string, showInWeb?: boolean, statFrom?: Attribution) =>
  void LinkRouter.openLinkingUrl({url, title, showInWeb, statFrom});

/** Opens the URL that launched the app, once. Called by the home tabs when they are ready. */
export function openLaunchUrl() {
  const {dispatch, getState} = getStore();
  if (!isLaunchByUrl(getState())) return;
  dispatch(changeLinkingState({isLaunchByUrl: false}));
  redirect(getLinkingUrl(getState()));
}

async function canOpen(url: string): Promise<boolean> {
  try {
    // the app handles its own scheme, even if the system doesn't know it
    return url.startsWith(APP_SCHEME) || (await Linking.canOpenURL(url));
  } catch {
    return false;
  }
}

/** Opens the first route that matches the URL. Returns false if there is none. */
function openRoute(url: string, statFrom: Attribution): boolean {
  const scheme = schemes.find(prefix => url.startsWith(prefix));
  if (!scheme) return false;
  const whole = url.slice(scheme.length - 1).trim();
  const bare = whole.replace(/[?#][\s\S]*/, '').trim();
  for (const {find, needUrlQuery, callback} of routes) {
    const match = find(needUrlQuery ? whole : bare);
    if (!match) continue;
    callback({...match, scheme, statFrom});
    return true;
  }
  return false;
}
