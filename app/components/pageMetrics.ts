import {isBrowser, osName, osVersion} from '@/app/platform/os';
import {androidDimensions, screen} from '@/app/platform/screen';
import {lineScale} from '@/app/platform/textSize';

// The constants of this file are measured once, when the app starts.

/** True before Android 5, where pages begin below the status bar. */
export const lowAndroid = screen.isLowAndroid;

export const isIphoneX = () => osName === 'ios' && screen.height === 812;

export const getAndroidRealHeight = () =>
  androidDimensions.REAL_WINDOW_HEIGHT() - androidDimensions.SOFT_MENU_BAR_HEIGHT();

const BAR = 44;
const usualTop = isIphoneX() ? 34 : 20;

/** The height of the upper part of `NavBar`, which the status bar and the camera notch cover. */
export const NAV_BAR_PADDING_TOP = Math.max(usualTop, screen.insets.top);
export const NAV_BAR_HEIGHT = BAR + (lowAndroid ? 0 : NAV_BAR_PADDING_TOP);
export const PAGE_WIDTH = screen.width;
export const PAGE_HEIGHT = osName === 'android' ? getAndroidRealHeight() - (lowAndroid ? 20 : 0) : screen.height;
/** The space that bars at the bottom of a page leave for the system's home indicator. */
export const PAGE_PADDING_BOTTOM = screen.insets.bottom;

/**
 * The `overflow` of a box whose content slides in from outside. With "hidden", a browser scrolls the box when a button
 * that is still outside gets the focus, and the content stays displaced.
 */
export const CLIP_OVERFLOW = isBrowser ? ('clip' as 'hidden') : 'hidden';

/**
 * The top margin of a scroll view that fills the screen. The negative margin on iOS moves the first 20 points of the
 * content above the screen.
 */
export const getScrollMarginTop = () => (osName === 'ios' && Number.parseInt(osVersion, 10) >= 11 ? -20 : 0);

export const LINE_HEIGHT_SCALE = lineScale();
