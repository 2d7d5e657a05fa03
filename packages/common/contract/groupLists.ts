import type {Paging} from './feedShapes';
import type {GroupSubType, RawGroup} from './groupShapes';
import type {UserWithDetail} from './shapes';

type OfPlate = {groupType?: GroupSubType; includeNewProps0924?: boolean};

/** Lists of groups that belong to nobody. */
export interface GroupListFunctions {
  /** With a plate the columns of that plate; for a plate of teachers the same call answers people. */
  wexaFetchHotGroupsByType: {
    params: Paging & {groupType: GroupSubType; tag?: string; dataSource?: 'plate'};
    answer: RawGroup[] | {datas: UserWithDetail[]; totalCnt: number};
  };
  wexaFetchLatestGroupsByType: {params: Paging & {groupType: GroupSubType}; answer: RawGroup[]};
  wexaFetchRecommendGroupsByType: {params: OfPlate & {limit?: number}; answer: {groupList: RawGroup[]}};
  wexaFetchRelatedGroupsForPlate: {params: {groupId: string; groupType: GroupSubType}; answer: RawGroup[]};
  wexaFetchPlateGroupsByTag: {params: OfPlate & {tag: string}; answer: RawGroup[]};
  /** For "campus" the list holds a school's name. */
  wexaGetPlateGroupIdsByTags: {params: {tagList: string[]; plateType: 'plate' | 'campus'}; answer: string[]};
  wexaFetchTaggedGroups: {params: {tag?: string}; answer: RawGroup[]};
  wexaFetchCampusList: {params: Paging & {pageIndex: number}; answer: RawGroup[]};
  wexaFetchUserClassGroups: {params: {detailId: string}; answer: {groupInfos: {group: RawGroup}[]}};
}
