import {Platform} from 'react-native';

/** The system that the app runs on, as the backend and the screens call it. */
export const osName: 'android' | 'ios' = Platform.OS === 'ios' ? 'ios' : 'android';
export const isBrowser = false;
/** Android's API level, or the version of iOS. */
export const osVersion = String(Platform.Version);
