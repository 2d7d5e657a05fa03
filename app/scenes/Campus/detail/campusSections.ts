import {SchoolService} from '@/app/img';

const analPayload = {code: 0, event: ''};
const ranking = <R extends string>(rule: R, title: string) => ({type: 'RANK_GROUP_ARTICLE', rule, title, analPayload});

/** Title and query of the section with the most active classes, in `CampusRanking`. */
export const campusActiveClass = {
  title: '活跃班级',
  groupType: 'classSite',
  statType: 'liveness',
  period: 'monthly',
  analPayload,
} as const;

/** Titles and queries of the article rankings, in `CampusRanking`. */
export const campusArticleRanks = {
  rankByCommentCount: ranking('rankByCommentCount', '热评文章'),
  rankByReadCount: ranking('rankByReadCount', '最多阅读'),
  rankByLikeDegree: ranking('rankByLikeDegree', '最受喜欢'),
};

/** Title and analytics source of the section with the recommended teachers, in `CampusRanking`. */
export const campusTeacher = {
  title: '学校名师',
  analPayload,
  from: {source: 'schoolDetail', subSource: 'recommendTeacher', objectId: ''},
};

export const campusMenus = {
  addCompusSupport: {type: 'addCampusSupport', icon: SchoolService, text: '校园支持'},
};
