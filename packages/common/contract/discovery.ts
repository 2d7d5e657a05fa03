/** Blocks of the find page. */
export interface FindPageFunctions {
  /** Asked for at launch. */
  wexaFetchFindIndexAchvData: {params: {userId?: string}; answer: {data: object}};
  wexaFetchFindHomeAchvData: {params: {}; answer: {data: object}};
}

/** Blocks of the campus pages. */
export interface DiscoveryFunctions {
  wexaFetchCampusSquareAchvData: {
    params: {groupId?: string};
    answer: {
      bannerList: {bannerList: object[]};
      mySchoolInfo: {schoolInfo?: object};
      starSchool: {starList: object[]};
      activeSchoolList: {rankList: object[]};
      activeTeacherList: {rankList: object[]};
    };
  };
}
