import type {CrashClient} from './crashReports';

export const loadCrashClient = async (): Promise<CrashClient> => import('@sentry/react-native');
