import {getConfig} from '@/app/services/config';
import type {HomeTab} from '@/packages/common/contract/app';
import type {RootState} from '@/packages/common/state';

/** Selects a tab of the discovery page by its type; a tab of type "plate" also by its `groupId`. */
export interface FindTabTarget {
  type: HomeTab['type'];
  groupId?: string;
}

/** The index of the tab, or -1. */
export const getShouldScrollToPage = (homeTabs: HomeTab[], {type, groupId}: FindTabTarget): number =>
  homeTabs.findIndex(tab => tab.type === type && (tab.type !== 'plate' || tab.groupId === groupId));

export const hasFindTab = (state: RootState, target: FindTabTarget) =>
  getShouldScrollToPage(getConfig(state).mainPage.homeTabs, target) >= 0;

export interface FindTabHandle {
  refreshDatas(): unknown;
  /** Scrolls the list a little, since some lists stay blank until they move. */
  fixListViewNotVisible?(): void;
}

export interface FindHomeIndexHandle extends FindTabHandle {
  /** Sets the tab that is selected at first. To be called before the tabs are rendered. */
  setInitialPage(target: FindTabTarget): void;
  jumpToTab(type: FindTabTarget['type'], groupId?: string): void;
}
