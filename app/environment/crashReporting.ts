import {configCrashReports} from '@/app/platform/crashReports';
import {getDeviceInfo} from '@/app/platform/deviceInfo';
import {osName} from '@/app/platform/os';
import {APPVERSION, appEnv, CRASH_DSN} from './index';

/** Only sets the options of crash reports: `startCrashReports` loads the client later. */
export const initSentry = () =>
  configCrashReports({
    dsn: CRASH_DSN,
    tags: {env: appEnv, version: APPVERSION, platform: osName, ...getDeviceInfo()} as Record<string, string>,
  });
