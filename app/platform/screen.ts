import {Dimensions, Platform} from 'react-native';
import {initialWindowMetrics} from 'react-native-safe-area-context';

const {width, height} = Dimensions.get('window');

/** Android may not know them yet when our code is loaded; then `FirstInsets` waits for them. */
export const areInsetsKnown = Boolean(initialWindowMetrics);

/** The page at the start of the run, and what the system covers of it: camera notch, home line, keys. */
export const screen = {
  width,
  height,
  insets: initialWindowMetrics?.insets ?? {top: 0, bottom: 0, left: 0, right: 0},
  /** Before Android 5 the page lies below the status bar. */
  isLowAndroid: Platform.OS === 'android' && Number(Platform.Version) <= 20,
};

/** Android's own measures of the display. */
export const androidDimensions = {
  REAL_WINDOW_HEIGHT: () => Dimensions.get('screen').height,
  SOFT_MENU_BAR_HEIGHT: () => screen.insets.bottom,
  /** Pages reach under the system's own keys, and the keyboard's height counts from above them. */
  ANDROID_FULL_SCREEN_OFFSET: () => (Platform.OS === 'android' ? screen.insets.bottom : 0),
};
