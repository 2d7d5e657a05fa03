import type {CrashClient} from './crashReports';

export const loadClient = async (): Promise<CrashClient> => import('@sentry/react-native');
