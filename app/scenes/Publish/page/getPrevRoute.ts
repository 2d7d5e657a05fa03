import {needIgnoreRoutes} from '@/app/constants/AppConfigTables';
import {getRoutes} from '@/app/router';

/** The scene below those of writing: going back from what was published leads there. */
export const getPrevRoute = (exclude?: string): string =>
  getRoutes().findLast(({routeName}) => !needIgnoreRoutes.includes(routeName) && routeName !== exclude)?.routeName ??
  '';
