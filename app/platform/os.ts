import {Platform} from 'react-native';

/** The operating system, by the name that the backend uses. */
export const osName: 'android' | 'ios' = Platform.OS === 'ios' ? 'ios' : 'android';
export const isBrowser = false;
/** Android's API level, or the version of iOS. */
export const osVersion = String(Platform.Version);
