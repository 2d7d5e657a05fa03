import {Linking} from 'react-native';
import type {Attribution} from '@/app/constants/attribution';
import {WEB_WHITE_LIST} from '@/app/environment';
import {isWebAddress} from '@/app/platform/webAddress';
import {open} from '@/app/router';
import type {RootState} from '@/packages/common/state';
import {isUserLogined} from '@/packages/user/selectors/session';
import {getStore} from './currentStore';
import {changeLinkingState, getLinkingUrl, isLaunchByUrl} from './deepLinking';
import {finder} from './linkPatterns';

/** What a link said: its parameters by name, or the match of a regular expression, and who opened it. */
export interface LinkMatch {
  scheme: string;
  statFrom: Attribution;
  path?: string;
  match?: RegExpExecArray;
  [parameter: string]: any;
}

export interface DeepLinkRoute {
  /** "/feed/:id": a parameter takes the rest of the path, without its slashes. */
  path: string | RegExp;
  callBack: (match: LinkMatch, getState: () => RootState) => unknown;
  shouldLogin?: boolean;
  /** The path keeps what follows "?" and "#". */
  needUrlQuery?: boolean;
}

interface Route {
  find: ReturnType<typeof finder>;
  needUrlQuery?: boolean;
  callback: (match: LinkMatch) => unknown;
}

interface Opening {
  url?: string;
  title?: string;
  /** Pages of other sites open too. */
  showInWeb?: boolean;
  statFrom?: Attribution;
  bannerImage?: string;
  /** The page talks with the application. */
  useWebLinking?: boolean;
}

const APP_SCHEME = 'appwexa://';

let table: DeepLinkRoute[] = [];
let schemes: string[] = [];
let routes: Route[] = [];

/** The root hands over where links lead, as the scenes lie above this. */
export const registerLinks = (links: DeepLinkRoute[]) => {
  table = links;
};

/** Opens what an address points to: a scene, or a web page of ours. */
export const LinkRouter = {
  initLinking(store: {getState(): RootState}) {
    schemes = [APP_SCHEME, ...WEB_WHITE_LIST];
    routes = table.map(({path, callBack, shouldLogin, needUrlQuery}) => ({
      find: finder(path),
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
    if (!url || !(await canOpen(url)) || follow(url, statFrom)) return;
    const isOurs = schemes.some(scheme => scheme !== APP_SCHEME && url.startsWith(scheme));
    if (!isWebAddress(url) || !(isOurs || showInWeb)) return;
    if (useWebLinking) open('WEB_LINKING', {url});
    else open('BANNER_DETAIL', {url, title, bannerImage});
  },
};

export const redirect = (url?: string, title?: string, showInWeb?: boolean, statFrom?: Attribution) =>
  void LinkRouter.openLinkingUrl({url, title, showInWeb, statFrom});

/** Opens the address that launched the application, once: the home tabs call this when they stand. */
export function openLaunchUrl() {
  const {dispatch, getState} = getStore();
  if (!isLaunchByUrl(getState())) return;
  dispatch(changeLinkingState({isLaunchByUrl: false}));
  redirect(getLinkingUrl(getState()));
}

async function canOpen(url: string): Promise<boolean> {
  try {
    // we answer our own scheme ourselves, also where the system doesn't know it
    return url.startsWith(APP_SCHEME) || (await Linking.canOpenURL(url));
  } catch {
    return false;
  }
}

/** Answers whether a route took the address; only the first scheme that fits is tried. */
function follow(url: string, statFrom: Attribution): boolean {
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
