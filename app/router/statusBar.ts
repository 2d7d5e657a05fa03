import {shallowEqual} from 'react-redux';
import {Colors} from '@/app/constants/Theme';
import {osName} from '@/app/platform/os';
import {systemBar} from '@/app/platform/systemBar';
import {getActiveTab} from './activeTab';
import {getRoutes} from './navigation';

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
const keyOf = (routeName?: string) => (routeName === HOME ? `${HOME}_${getActiveTab()}` : (routeName ?? ''));

/** Each scene says how the system's bar shall look while it shows. */
export function setStatusBar(style: StatusBarStyle = {}) {
  remembered.set(style.routeName ?? keyOf(getRoutes().at(-1)?.routeName), style);
  apply(style);
}

/** Gives back the look of the scene below, which comes back. */
export function setPrevStatusBar({routeName}: {routeName?: string} = {}) {
  const [below, top] = getRoutes().slice(-2);
  const isHome = [below, top].some(route => route?.routeName === HOME);
  apply(remembered.get(routeName ?? keyOf(isHome ? HOME : top && below?.routeName)) ?? {});
}

/** Gives the scene that came back the look that it had. */
export const restoreStatusBar = () => apply(remembered.get(keyOf(getRoutes().at(-1)?.routeName)) ?? {});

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
