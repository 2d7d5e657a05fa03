import type {Tab} from '@/app/components/tabs/TabBar';
import type {GroupPageProps} from '../groupPage';

export interface GroupTab extends Tab {
  text: string;
  type: 'essence' | 'newReply' | 'ranking';
}

/** How the page of one kind of group differs from the others. */
export interface GroupPageOperations {
  pageConfig(): {tab: readonly GroupTab[]};
  /** Whether to load only the admins of the group instead of all members. */
  fetchGroupAdminOnly(): boolean;
  /** Shows hints when the group has loaded. */
  guideConfig?(page: GroupPageProps): void;
  /** Requests more data with each refresh. The refresh lasts until the returned promise has settled. */
  fetchMore?(page: GroupPageProps): unknown;
  /** Refreshes the pinned articles after the list, not at the same time. The first load doesn't request them. */
  pinsLast?: boolean;
  /** The page is a tab of another page, and stays open when the group is gone. */
  isTab?: boolean;
}
