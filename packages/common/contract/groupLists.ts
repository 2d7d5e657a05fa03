import type {Paging} from './feedShapes';
import type {GroupSubType, RawGroup} from './groupShapes';
import type {UserWithDetail} from './shapes';

type GroupTypeParams = {groupType?: GroupSubType; includeNewProps0924?: boolean};

/** Lists of groups by popularity, age, plate or tag. */
export interface GroupListFunctions {
  /**
   * With a plate's id as `tag`, returns the columns of that plate; for a plate of teachers, a page of its users
   * instead.
   */
  wexaFetchHotGroupsByType: {
    params: Paging & {groupType: GroupSubType; tag?: string; dataSource?: 'plate'};
    answer: RawGroup[] | {datas: UserWithDetail[]; totalCnt: number};
  };
  wexaFetchLatestGroupsByType: {params: Paging & {groupType: GroupSubType}; answer: RawGroup[]};
  wexaFetchRecommendGroupsByType: {params: GroupTypeParams & {limit?: number}; answer: {groupList: RawGroup[]}};
  wexaFetchRelatedGroupsForPlate: {params: {groupId: string; groupType: GroupSubType}; answer: RawGroup[]};
  wexaFetchPlateGroupsByTag: {params: GroupTypeParams & {tag: string}; answer: RawGroup[]};
  /** With the `plateType` "campus", `tagList` contains the name of a school. */
  wexaGetPlateGroupIdsByTags: {params: {tagList: string[]; plateType: 'plate' | 'campus'}; answer: string[]};
  wexaFetchTaggedGroups: {params: {tag?: string}; answer: RawGroup[]};
  wexaFetchCampusList: {params: Paging & {pageIndex: number}; answer: RawGroup[]};
  wexaFetchUserClassGroups: {params: {detailId: string}; answer: {groupInfos: {group: RawGroup}[]}};
}
