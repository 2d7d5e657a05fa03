import type {FoundGroup} from './groupShapes';
import type {UserWithDetail} from './shapes';

/** A province, city or district. */
export interface Area {
  name: string;
  code: string;
}

export interface SchoolRow {
  name: string;
  code: string;
  /** Id of the school's group. */
  campus: string;
}

type SchoolPage = {pageSize?: number; pageIndex?: number};

/** Finding a school, its classes and its users. Only an empty page ends a list of schools. */
export interface SchoolFunctions {
  /** Returns the areas inside the one whose code is in `parentCodes`; without a code, all provinces. */
  wexaGetSchoolByParentCode: {params: {parentCodes?: string[]}; answer: Area[]};
  wexaGetParentByMyCode: {params: {code: string}; answer: Area};
  wexaGetSchoolDetailByCode: {params: {code: string}; answer: SchoolRow};
  wexaGetHotSchool: {params: SchoolPage; answer: SchoolRow[]};
  wexaSearchSchoolWithArea: {
    params: SchoolPage & {
      searchKey?: string;
      /** The code of a chosen area. */
      parentCode?: string;
      // The device's position as place names; `country` is the district.
      province?: string;
      city?: string;
      country?: string;
    };
    answer: SchoolRow[];
  };
  wexaGetRecommendClassSiteBySchool: {params: {schoolCode?: string; classNo?: string}; answer: FoundGroup[]};
  wexaFetchRecommendUserForClassSite: {
    /** `school` is the name of the school. For further pages, the client sends the name of the class as `classNo`. */
    params: {groupId: string; schoolCode?: string; school?: string; grade?: string; classNo?: string};
    answer: UserWithDetail[];
  };
}
