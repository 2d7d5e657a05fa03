import {isRunningInExpoGo} from 'expo';
import * as SplashScreen from 'expo-splash-screen';

SplashScreen.preventAutoHideAsync().catch(() => undefined);
// only iOS needs these options: Android fades by itself
if (!isRunningInExpoGo()) SplashScreen.setOptions({fade: true, duration: 400});

export const hideSplash = () => SplashScreen.hide();
