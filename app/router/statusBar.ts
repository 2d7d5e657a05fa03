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
  /** Under which the style is remembered; the scene on top unless given. */
  routeName?: string;
}

const remembered = new Map<string, StatusBarStyle>();
let applied: StatusBarStyle = {};

const HOME = 'HOME_TABS';
/** Two articles on top of each other look each as it was left; the home tabs are one route. */
const keyOf = (route?: SceneRoute) => (route?.routeName === HOME ? `${HOME}_${getActiveTab()}` : (route?.key ?? ''));

/** Each scene says how the system's bar shall look while it shows. */
export function setStatusBar(style: StatusBarStyle = {}) {
  remembered.set(style.routeName ?? keyOf(getRoutes().at(-1)), style);
  apply(style);
}

/** Gives back the look of the scene below, which comes back. */
export function setPrevStatusBar({routeName}: {routeName?: string} = {}) {
  const routes = getRoutes();
  const [below, top] = routes.slice(-2);
  const home = [below, top].find(route => route?.routeName === HOME);
  const named = routes.findLast(route => route.routeName === routeName);
  apply(remembered.get(routeName ? keyOf(named) || routeName : keyOf(home ?? (top && below))) ?? {});
}

/** Gives the scene that came back the look that it had. */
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
