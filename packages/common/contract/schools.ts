import type {GroupHit} from './groupShapes';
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

/** Finding one's school, its classes and who else is there. Only an empty page ends a list of schools. */
export interface SchoolFunctions {
  /** Without a code the provinces, else what lies in the area. */
  wexaGetSchoolByParentCode: {params: {parentCodes?: string[]}; answer: Area[]};
  wexaGetParentByMyCode: {params: {code: string}; answer: Area};
  wexaGetSchoolDetailByCode: {params: {code: string}; answer: SchoolRow};
  wexaGetHotSchool: {params: SchoolPage; answer: SchoolRow[]};
  wexaSearchSchoolWithArea: {
    params: SchoolPage & {
      searchKey?: string;
      /** Of a chosen area. */
      parentCode?: string;
      // Names of where the device is; `country` is the district.
      province?: string;
      city?: string;
      country?: string;
    };
    answer: SchoolRow[];
  };
  wexaGetRecommendClassSiteBySchool: {params: {schoolCode?: string; classNo?: string}; answer: GroupHit[]};
  wexaFetchRecommendUserForClassSite: {
    /** `school` is its name; further pages name the class in `classNo`. */
    params: {groupId: string; schoolCode?: string; school?: string; grade?: string; classNo?: string};
    answer: UserWithDetail[];
  };
}
