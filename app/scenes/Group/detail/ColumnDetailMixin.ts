import {outcome} from '@/packages/common/outcome';
import type {GroupPageProps} from '../groupPage';
import {showArticleGuide} from './articleGuide';
import type {GroupPageOperations} from './groupPageOperations';

const config = {
  tab: [
    {text: '精华', type: 'essence'},
    {text: '最新', type: 'newReply'},
    {text: '排行', type: 'ranking'},
  ],
} as const;

/** How the page of a column differs from the pages of other groups. */
export const ColumnDetailMixin = {
  pageConfig: () => config,
  fetchGroupAdminOnly: () => true,
  guideConfig({isGroupAdmin, isColumnArticleGuideShowed, hideColumnArticleGuide}: GroupPageProps) {
    if (isGroupAdmin) showArticleGuide(isColumnArticleGuideShowed, hideColumnArticleGuide);
  },
  fetchMore: ({groupId, fetchGroupFeedApprovingCount}: GroupPageProps) =>
    outcome(fetchGroupFeedApprovingCount, {groupId}),
} satisfies GroupPageOperations;
