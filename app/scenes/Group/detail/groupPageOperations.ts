import type {Tab} from '@/app/components/tabs/TabBar';
import type {GroupPageProps} from '../groupPage';

export interface GroupTab extends Tab {
  text: string;
  type: 'essence' | 'newReply' | 'ranking';
}

/** What sets the page of one kind of group apart from the others. */
export interface GroupPageOperations {
  pageConfig(): {tab: readonly GroupTab[]};
  /** Whether the group comes with those who look after it instead of all its members. */
  fetchGroupAdminOnly(): boolean;
  /** Shows the one-time hints of this kind, once the group has come. */
  guideConfig?(page: GroupPageProps): void;
  /** What else is asked for with each refresh, and how long that lasts. */
  fetchMore?(page: GroupPageProps): unknown;
  /** The page is a tab of another one: it stays when the group is gone. */
  isTab?: boolean;
}
