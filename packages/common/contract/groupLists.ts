import type {Paging} from './feedShapes';
import type {GroupSubType, RawGroup} from './groupShapes';
import type {UserWithDetail} from './shapes';

type OfPlate = {groupType?: GroupSubType; includeNewProps0924?: boolean};

/** Lists of groups by popularity, age, plate or tag. */
export interface GroupListFunctions {
  /** `tag` may be a plate's id, for the columns of that plate. A plate of teachers has users in place of columns. */
  wexaFetchHotGroupsByType: {
    params: Paging & {groupType: GroupSubType; tag?: string; dataSource?: 'plate'};
    answer: RawGroup[] | {datas: UserWithDetail[]; totalCnt: number};
  };
  wexaFetchLatestGroupsByType: {params: Paging & {groupType: GroupSubType}; answer: RawGroup[]};
  wexaFetchRecommendGroupsByType: {params: OfPlate & {limit?: number}; answer: {groupList: RawGroup[]}};
  wexaFetchRelatedGroupsForPlate: {params: {groupId: string; groupType: GroupSubType}; answer: RawGroup[]};
  wexaFetchPlateGroupsByTag: {params: OfPlate & {tag: string}; answer: RawGroup[]};
  /** With "campus" `tagList` holds a school's name. */
  wexaGetPlateGroupIdsByTags: {params: {tagList: string[]; plateType: 'plate' | 'campus'}; answer: string[]};
  wexaFetchTaggedGroups: {params: {tag?: string}; answer: RawGroup[]};
  wexaFetchCampusList: {params: Paging & {pageIndex: number}; answer: RawGroup[]};
  wexaFetchUserClassGroups: {params: {detailId: string}; answer: {groupInfos: {group: RawGroup}[]}};
}
