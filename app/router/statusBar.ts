import {shallowEqual} from 'react-redux';
import {Colors} from '@/app/constants/Theme';
import {osName} from '@/app/platform/os';
import {systemBar} from '@/app/platform/systemBar';
import {getActiveTab} from './activeTab';
import {getRoutes, type SceneRoute} from './navigation';

export interface StatusBarStyle {
  isHide?: boolean;
  isDark?: boolean;
  /** Used only where the bar can't be transparent. */
  bgColor?: string;
  /** The key under which the style is stored. By default that of the top scene. */
  routeName?: string;
}

const remembered = new Map<string, StatusBarStyle>();
let applied: StatusBarStyle = {};

const HOME = 'HOME_TABS';
/**
 * The key under which the style of a route is stored. Not the route's name, because two articles may be open at once.
 * The home tabs are one route, so the index of the tab is added.
 */
const keyOf = (route?: SceneRoute) => (route?.routeName === HOME ? `${HOME}_${getActiveTab()}` : (route?.key ?? ''));

/** Sets the status bar for the scene that is showing, and stores the style for when the scene shows again. */
export function setStatusBar(style: StatusBarStyle = {}) {
  remembered.set(style.routeName ?? keyOf(getRoutes().at(-1)), style);
  apply(style);
}

/**
 * Called when a scene is about to close: applies the stored style of the scene below it. If the top scene is the home
 * tabs, only an overlay above them can be closing, so their own style is applied.
 */
export function setPrevStatusBar({routeName}: {routeName?: string} = {}) {
  const routes = getRoutes();
  const [below, top] = routes.slice(-2);
  const home = [below, top].find(route => route?.routeName === HOME);
  const named = routes.findLast(route => route.routeName === routeName);
  apply(remembered.get(routeName ? keyOf(named) || routeName : keyOf(home ?? (top && below))) ?? {});
}

/** Applies the stored style of the scene that is showing again. */
export const restoreStatusBar = () => apply(remembered.get(keyOf(getRoutes().at(-1))) ?? {});

function apply(style: StatusBarStyle) {
  if (shallowEqual(style, applied)) return;
  applied = style;
  const dark = style.isDark === true;
  systemBar.setHidden(style.isHide === true);
  if (osName === 'ios') return systemBar.setBarStyle(dark ? 'dark-content' : 'light-content');
  systemBar.setTranslucent(true);
  systemBar.isHighSDKLevel(high => {
    systemBar.setBackgroundColor(high ? 'transparent' : (style.bgColor ?? Colors.black));
    systemBar.setDarkTextColor(high && dark);
  });
}
