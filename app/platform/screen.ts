import {Dimensions, Platform} from 'react-native';
import {initialWindowMetrics} from 'react-native-safe-area-context';

const {width, height} = Dimensions.get('window');

/** False if Android doesn't know the insets yet when the app's code is loaded: `WaitForInsets` then waits for them. */
export const areInsetsKnown = Boolean(initialWindowMetrics);

/**
 * The size of the page when the app started. The system covers the `insets`: camera notch, home indicator, navigation
 * keys.
 */
export const screen = {
  width,
  height,
  insets: initialWindowMetrics?.insets ?? {top: 0, bottom: 0, left: 0, right: 0},
  /** Before Android 5, the page starts below the status bar. */
  isLowAndroid: Platform.OS === 'android' && Number(Platform.Version) <= 20,
};

/** Android's own measures of the display. */
export const androidDimensions = {
  REAL_WINDOW_HEIGHT: () => Dimensions.get('screen').height,
  SOFT_MENU_BAR_HEIGHT: () => screen.insets.bottom,
  /**
   * The height of the system's navigation keys. Pages extend below these keys, but the keyboard's height is measured
   * from above them.
   */
  ANDROID_FULL_SCREEN_OFFSET: () => (Platform.OS === 'android' ? screen.insets.bottom : 0),
};
