import {isRecord, Map} from 'immutable';
import type {Handlers} from '@/packages/common/actions';
import {reuseEqual} from '@/packages/common/reuseEqual';
import {Star, type StarFields} from '../records/Star';
import type {StarDatas, UserState} from '../records/UserState';
import {arrayOrEmpty, idsOf, numberOr, withIds, withPage} from './changes';

const changeStars = (state: UserState, change: Partial<StarDatas>) =>
  state.set('starDatas', reuseEqual(state.starDatas, {...state.starDatas, ...change}));

function storeStar(stars: Map<string, Star> = Map(), star: Star | Partial<StarFields> | undefined): Map<string, Star> {
  if (!star?.id) return stars;
  const old = stars.get(star.id);
  const fields = isRecord(star) ? star.toObject() : star;
  return stars.set(star.id, reuseEqual(old, (old ?? new Star()).merge(fields)));
}

export const starHandlers: Handlers<UserState> = {
  ADD_STAR: (state, {starInfo}) =>
    starInfo?.id
      ? changeStars(state, {
          starSuperId: starInfo.id,
          starInfoById: storeStar(state.starDatas.starInfoById, starInfo),
        })
      : state,
  ADD_STARS_INFO: (state, {starInfos}) =>
    changeStars(state, {
      starInfoById: arrayOrEmpty(starInfos).reduce(storeStar, state.starDatas.starInfoById ?? Map()),
    }),
  SET_STAR_ID: (state, {starIds}) => {
    const {starIds: known, starSuperId} = state.starDatas;
    return changeStars(state, {starIds: withIds(known, starIds), starSuperId: idsOf(starIds).at(-1) ?? starSuperId});
  },
  ADD_STAR_IDS: (state, {starIds, ...paging}) =>
    changeStars(state, {starIds: withPage(state.starDatas.starIds, starIds, paging)}),
  ADD_STAR_TOTAL_CNT: (state, totalCnt) => changeStars(state, {totalCnt: numberOr(totalCnt, state.starDatas.totalCnt)}),
};
