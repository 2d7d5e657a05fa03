import {isBrowser, osName, osVersion} from '@/app/platform/os';
import {androidDimensions, screen} from '@/app/platform/screen';
import {lineScale} from '@/app/platform/textSize';

/** Pages lay themselves out by these; they hold for the whole run. */
export const lowAndroid = screen.isLowAndroid;

export const isIphoneX = () => osName === 'ios' && screen.height === 812;

export const getAndroidRealHeight = () =>
  androidDimensions.REAL_WINDOW_HEIGHT() - androidDimensions.SOFT_MENU_BAR_HEIGHT();

const BAR = 44;
const usualTop = isIphoneX() ? 34 : 20;

/** The room for the status bar and the camera inside the bar at the top. */
export const NAV_BAR_PADDING_TOP = Math.max(usualTop, screen.insets.top);
export const NAV_BAR_HEIGHT = BAR + (lowAndroid ? 0 : NAV_BAR_PADDING_TOP);
export const PAGE_WIDTH = screen.width;
export const PAGE_HEIGHT = osName === 'android' ? getAndroidRealHeight() - (lowAndroid ? 20 : 0) : screen.height;
/** Bars at the foot of a page keep this much clear of the system's home line. */
export const PAGE_PADDING_BOTTOM = screen.insets.bottom;

/**
 * The `overflow` of a box whose content comes in from outside. A browser scrolls what is only hidden, for instance to a
 * button that has the keyboard before its page has come in, and the page never finds back.
 */
export const CLIPPED = isBrowser ? ('clip' as 'hidden') : 'hidden';

/** How far up a scroll view that fills the screen moves, so that its content begins under the status bar. */
export const getScrollMarginTop = () => (osName === 'ios' && Number.parseInt(osVersion, 10) >= 11 ? -20 : 0);

/** See `lineScale`. */
export const LINE_SCALE = lineScale();
