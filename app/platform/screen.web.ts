import {isSafari} from './isSafari';

const WIDEST = 480;
const {innerWidth = 375, innerHeight = 667} = typeof window === 'undefined' ? {} : window;
const {width: acrossDisplay = innerWidth, height: downDisplay = innerHeight} = globalThis.screen ?? {};

export const areInsetsKnown = true;

/**
 * In a wide browser window, the app is a column in the middle. It is never wider than the display's shorter side, so
 * that it still fits when a phone is turned upright.
 */
export const screen = {
  width: Math.min(innerWidth, WIDEST, acrossDisplay, downDisplay),
  height: innerHeight,
  insets: {top: 0, bottom: 0, left: 0, right: 0},
  isLowAndroid: false,
};

export const androidDimensions = {
  REAL_WINDOW_HEIGHT: () => globalThis.innerHeight,
  SOFT_MENU_BAR_HEIGHT: () => 0,
  ANDROID_FULL_SCREEN_OFFSET: () => 0,
};

// An iPhone zooms in on a field with small letters and doesn't zoom out again. This prevents it; the user can still
// zoom.
const viewport = isSafari && document.querySelector<HTMLMetaElement>('meta[name="viewport"]');
if (viewport) viewport.content += ', maximum-scale=1';
