import {Platform} from 'react-native';

/** The system we run on, as the backend and the screens know it. */
export const osName: 'android' | 'ios' = Platform.OS === 'ios' ? 'ios' : 'android';
export const isBrowser = false;
/** Android's API level, or the version of iOS. */
export const osVersion = String(Platform.Version);
