import {atLeastZero} from '@/app/cells/groups/GroupRow';
import type {MemberRule} from '@/app/services/SortUtils';
import type {GroupProvidedProps} from '@/packages/content/containers/GroupContainer';
import type {MemberRow} from '@/packages/content/containers/groupPeople';

/** Labels of the orders of the member list; `rankValues` has their values. */
export const rankNames = ['默认排序', '发表文章', '积攒字数', '收获喜欢'];
export const rankValues: MemberRule[] = [
  'rule_default',
  'rule_article_descending',
  'rule_word_descending',
  'rule_like',
];
/** Labels of the periods that a user can choose above the member list. */
export const dateNames = ['全部时间', '最近一天', '最近一周', '最近一月'];
export const dateValues = ['all', 'daily', 'weekly', 'monthly'];

const countTexts: {[sortRule: string]: (detail: MemberRow['detailInfo']) => string} = {
  rule_article_descending: ({articleCount}) => `文章${atLeastZero(articleCount)}篇`,
  rule_word_descending: ({wordCount}) => `字数${atLeastZero(wordCount)}个`,
  rule_like: ({likeDegree = 0}) => `喜欢${likeDegree}`,
};

/** The figure by which the members are sorted; empty in the default order. */
export const getCountText = ({detailInfo}: MemberRow, sortRule = '') => countTexts[sortRule]?.(detailInfo) ?? '';

/** The pen name is a member's name in the class. Only he himself and managers see it. */
export function getPenName({membInfo, userInfo}: MemberRow, isSelf: boolean, isManager?: boolean) {
  return ((isSelf || isManager) && membInfo.penName) || userInfo.nickname;
}

export const profileAttribution = (isStar: boolean) => ({
  source: 'classSiteDetail',
  subSource: isStar ? 'classStar' : 'classMembers',
  objectId: '',
});

export type MemberActions = Pick<
  GroupProvidedProps,
  'addGroupAdmins' | 'deleteGroupAdmins' | 'deleteGroupMembers' | 'setSiteClassStar' | 'updateGroupMemberInfos'
>;
