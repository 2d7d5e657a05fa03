/** The states of a contribution. Each is also the `itemType` of the list that shows them. */
export const AuditCellTypes = {
  approving: 'approving',
  approved: 'approved',
  rejected: 'rejected',
  recommended: 'GROUP_RECOMMENDATION',
} as const;

export type AuditState = (typeof AuditCellTypes)[keyof typeof AuditCellTypes];

export interface AuditAction {
  type: 'pass' | 'reject' | 'remove' | 'tagPost' | 'revoke' | 'recommend' | 'editRecommendMs' | 'cancelRecommend';
  text: string;
  color?: string;
}

/** What a manager can do with a contribution that nobody has approved or rejected yet. */
export const approvingActions: AuditAction[] = [
  {type: 'pass', text: '通过审核'},
  {type: 'reject', text: '拒绝'},
];
/** What a manager can do with an approved contribution. */
export const approvedActions: AuditAction[] = [{type: 'remove', text: '移除该文章'}];
/** What a manager can do with a rejected contribution. */
export const rejectedActions: AuditAction[] = [
  {type: 'tagPost', text: '投稿管理'},
  {type: 'revoke', text: '撤销审核', color: '#FD5F5F'},
];
/** What a manager can do with an article that the group recommends. */
export const recommendActions: AuditAction[] = [
  {type: 'editRecommendMs', text: '修改推荐语'},
  {type: 'cancelRecommend', text: '取消推荐'},
];
