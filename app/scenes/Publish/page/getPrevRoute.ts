import {needIgnoreRoutes} from '@/app/constants/AppConfigTables';
import {getRoutes} from '@/app/router';

/** The last scene before the publishing pages: going back from the published article leads to it. */
export const getPrevRoute = (exclude?: string): string =>
  getRoutes().findLast(({routeName}) => !needIgnoreRoutes.includes(routeName) && routeName !== exclude)?.routeName ??
  '';
