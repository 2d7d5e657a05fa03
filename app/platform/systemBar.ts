import {Platform, StatusBar} from 'react-native';

/** The system's status bar. Since Android 6 it can be transparent with dark text. */
export const systemBar = {
  setHidden: (hidden: boolean) => StatusBar.setHidden(hidden, 'fade'),
  setTranslucent: (translucent: boolean) => StatusBar.setTranslucent(translucent),
  setBackgroundColor: (color: string) => StatusBar.setBackgroundColor(color),
  setDarkTextColor: (dark: boolean) => StatusBar.setBarStyle(dark ? 'dark-content' : 'light-content'),
  setBarStyle: (style: 'dark-content' | 'light-content') => StatusBar.setBarStyle(style, true),
  isHighSDKLevel: (answer: (high: boolean) => void) => answer(Number(Platform.Version) >= 23),
};
