import type {FindPageFunctions} from '@/packages/common/contract/discovery';
import type {Context} from '../context';
import {bannersOf} from '../groups/banners';
import type {Handlers} from './handlers';

const overview = (_: unknown, {db}: Context) => ({data: {banners: bannersOf(db, 'home')}});

export const findPageFunctions: Handlers<FindPageFunctions> = {
  wexaFetchFindIndexAchvData: overview,
  wexaFetchFindHomeAchvData: overview,
};
