import {getConfig} from '@/app/services/config';
import type {HomeTab} from '@/packages/common/contract/application';
import type {RootState} from '@/packages/common/state';

/** A tab of the discovery page: the first of its type, for "plate" the one of the group. */
export interface FindTabTarget {
  type: HomeTab['type'];
  groupId?: string;
}

/** Where the tab stands; -1 when there is none. */
export const getShouldScrollToPage = (homeTabs: HomeTab[], {type, groupId}: FindTabTarget): number =>
  homeTabs.findIndex(tab => tab.type === type && (tab.type !== 'plate' || tab.groupId === groupId));

export const hasFindTab = (state: RootState, target: FindTabTarget) =>
  getShouldScrollToPage(getConfig(state).mainPage.homeTabs, target) >= 0;

export interface FindTabHandle {
  refreshDatas(): unknown;
  /** Some lists stay blank until they move a little. */
  fixListViewNotVisible?(): void;
}

export interface FindHomeIndexHandle extends FindTabHandle {
  /** The tab to begin with, given before the tabs are built. */
  setInitialPage(target: FindTabTarget): void;
  jumpToTab(type: FindTabTarget['type'], groupId?: string): void;
}
