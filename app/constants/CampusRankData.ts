/** The rankings whose first rows `CampusSquare` shows. */
export const CampusRankData = {
  activeCampus: {
    groupType: 'campus',
    statType: 'liveness',
    period: 'monthly',
    areaCode: '',
    title: '活跃学校',
    analPayload: {code: 0, event: '发现首页-查看更多本月活跃学校'},
  },
  activeTeacher: {
    userType: 'teacher',
    statType: 'integral',
    period: 'monthly',
    areaCode: '',
    title: '活跃老师',
    analPayload: {code: 0, event: '排行榜-查看更多本月活跃老师'},
    from: {source: 'schoolSquare', subSource: 'activeTeacher', objectId: ''},
  },
  activeStarCampus: {
    type: 'starSchool',
    /** Incomplete: the number of the term is inserted between the two characters. */
    title: '第期',
    listTitle: '往期明星学校',
    moreText: '查看往期',
    analPayload: {code: 0, event: '发现首页-查看往期明星学校'},
  },
};
