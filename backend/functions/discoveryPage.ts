import type {Context} from '../context';
import {bannersOf} from '../groups/banners';
import {rankBoard} from '../writing/rankings';
import {recommendationModules} from '../writing/recommendations';
import type {Handlers} from './handlers';

const overview = (_: unknown, {db}: Context) => ({data: {banners: bannersOf(db, 'home')}});

export const discoveryPageFunctions = {
  wexaFetchFindIndexAchvData: overview,
  wexaFetchFindHomeAchvData: overview,
  wexaFetchFindHomeRecommendData: ({content}, context) => ({data: recommendationModules(context, content)}),
  wexaFetchFindRankAchvData: (_, context) => ({data: rankBoard(context)}),
  wexaFetchRecommendBanners: ({useType, groupId}, {db}) => bannersOf(db, useType, groupId),
} satisfies Handlers;
