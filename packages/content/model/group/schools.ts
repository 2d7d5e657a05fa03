import {List} from 'immutable';
import type {Handlers} from '@/packages/common/actions';
import type {GroupState, StarSchools} from '../records/group/GroupState';
import {SchoolInfo, SchoolInfoRecordProps} from '../records/group/SchoolInfo';
import {StarSchool, StarSchoolRecordProps} from '../records/group/StarSchool';
import {itemsOf, mergeListAndArray, replaceList} from '../utils/listHelpers';
import {mergeRecord, objectOrEmpty} from './change';

const changeStars = (state: GroupState, change: (stars: StarSchools) => StarSchools) =>
  state.update('starSchool', change);

const storeStars = (stars: StarSchools, given: (StarSchool | undefined)[]) =>
  stars.update('starById', byId =>
    byId.merge(itemsOf(given).map(star => [star.id!, mergeRecord(new StarSchool(), star, StarSchoolRecordProps)])),
  );

export const schoolHandlers: Handlers<GroupState> = {
  ADD_SCHOOL_INFOS: (state, {schoolList}) =>
    state.update('schoolInfoById', stored =>
      stored.withMutations(schools => {
        for (const info of itemsOf(schoolList)) {
          if (!info.groupId) continue;
          const school = schools.get(info.groupId) ?? new SchoolInfo();
          schools.set(info.groupId, mergeRecord(school, info, SchoolInfoRecordProps));
        }
      }),
    ),

  ADD_SCHOOL_SQUARE_BANNER: (state, {banners}) => state.setIn(['schoolSquare', 'banners'], banners),

  ADD_SCHOOL_DOMAIN_INFOS: (state, {schoolDomainInfos}) =>
    state.set('schoolDomainInfos', List(itemsOf(schoolDomainInfos))),

  ADD_SCHOOL_NEW_STAR: (state, {star, groupId}) =>
    changeStars(state, stars => {
      const details = stars.starSchoolDetailInfo.map(detail =>
        detail.isCurrentStar ? {...detail, isCurrentStar: false} : detail,
      );
      const detail = details.get(groupId);
      return storeStars(stars, [star]).merge({
        currentStar: star?.id,
        starIdList: stars.starIdList.filter(id => id !== star?.id).unshift(star?.id as string),
        starSchoolDetailInfo: details.set(groupId, {
          ...detail,
          isCurrentStar: true,
          totalStarCnt: (detail?.totalStarCnt ?? 0) + 1,
          starHistory: [...itemsOf(detail?.starHistory), star?.termCnt],
        }),
      });
    }),

  ADD_STAR_LIST: (state, {starList, pagingMode}) =>
    changeStars(state, stars => {
      const list = pagingMode && pagingMode !== 'pageLoad' ? mergeListAndArray : replaceList;
      const ids = itemsOf(starList).map(({id}) => id);
      return storeStars(stars, starList).update('starIdList', stored => list(stored, ids));
    }),

  FETCH_CURRENT_STAR: (state, {star}) =>
    changeStars(state, stars => storeStars(stars, [star]).set('currentStar', star?.id)),

  UPDATE_STAR_BASIC_INFO: (state, {starId, desc}) =>
    state.starSchool.starById.has(starId) ? state.setIn(['starSchool', 'starById', starId, 'desc'], desc) : state,

  UPDATE_SEARCH_RESULT: (state, {data}) =>
    changeStars(state, stars => {
      const found = itemsOf(data).filter(({schoolInfo}) => schoolInfo?.groupId);
      return stars.merge({
        starSchoolDetailInfo: stars.starSchoolDetailInfo.merge(
          found.map(({schoolInfo, starSchoolDetailInfo}) => [schoolInfo.groupId!, objectOrEmpty(starSchoolDetailInfo)]),
        ),
        schoolSearchList: List(found.map(({schoolInfo}) => schoolInfo.groupId!)),
      });
    }),
};
