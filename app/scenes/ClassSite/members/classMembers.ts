import {countOf} from '@/app/cells/groups/GroupRow';
import type {MemberRule} from '@/app/services/SortUtils';
import type {GroupGiven} from '@/packages/content/containers/GroupContainer';
import type {MemberRow} from '@/packages/content/containers/groupPeople';

export const rankNames = ['默认排序', '发表文章', '积攒字数', '收获喜欢'];
export const rankValues: MemberRule[] = [
  'rule_default',
  'rule_article_descending',
  'rule_word_descending',
  'rule_like',
];
export const dateNames = ['全部时间', '最近一天', '最近一周', '最近一月'];
export const dateValues = ['all', 'daily', 'weekly', 'monthly'];

const countTexts: {[sortRule: string]: (detail: MemberRow['detailInfo']) => string} = {
  rule_article_descending: ({articleCount}) => `文章${countOf(articleCount)}篇`,
  rule_word_descending: ({wordCount}) => `字数${countOf(wordCount)}个`,
  rule_like: ({likeDegree = 0}) => `喜欢${likeDegree}`,
};

/** What the members are sorted by. */
export const getCountText = ({detailInfo}: MemberRow, sortRule = '') => countTexts[sortRule]?.(detailInfo) ?? '';

/** What the class calls somebody is for himself and those who look after it. */
export function getPenName({membInfo, userInfo}: MemberRow, isSelf: boolean, isManager?: boolean) {
  return ((isSelf || isManager) && membInfo.penName) || userInfo.nickname;
}

export const profileFrom = (isStar: boolean) => ({
  source: 'classSiteDetail',
  subSource: isStar ? 'classStar' : 'classMembers',
  objectId: '',
});

/** What those who look after a class do with its members. */
export type MemberActions = Pick<
  GroupGiven,
  'addGroupAdmins' | 'deleteGroupAdmins' | 'deleteGroupMembers' | 'setSiteClassStar' | 'updateGroupMemberInfos'
>;
