import {needIgnoreRoutes} from '@/app/constants/AppConfigTables';
import {getRoutes} from '@/app/router';

/** The topmost scene that isn't part of writing; going back from the published article leads there. */
export const getPrevRoute = (exclude?: string): string =>
  getRoutes().findLast(({routeName}) => !needIgnoreRoutes.includes(routeName) && routeName !== exclude)?.routeName ??
  '';
