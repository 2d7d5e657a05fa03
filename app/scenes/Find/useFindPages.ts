import {useState} from 'react';
import type {FindHomeIndexHandle, FindTabHandle, FindTabTarget} from './findTabs';

/** Controls the three pages of the find page. A call for a page that isn't mounted yet waits until it mounts. */
export const useFindPages = () => useState(createPages)[0];

function createPages() {
  const mountedPages: (FindTabHandle | null)[] = [];
  let findHome: FindHomeIndexHandle | null = null;
  let initialFindHomeConfig: FindTabTarget | undefined;
  let indexToRefresh: number | undefined;

  function refresh(index: number) {
    const page = mountedPages[index];
    indexToRefresh = page ? undefined : index;
    page?.refreshDatas();
    page?.fixListViewNotVisible?.();
  }

  const attachTo = (index: number) => (page: FindTabHandle | null) => {
    mountedPages[index] = page;
    if (page && indexToRefresh === index) refresh(index);
  };
  const attachToFind = attachTo(1);

  return {
    refresh,
    jumpTo(target: FindTabTarget) {
      if (findHome) findHome.jumpToTab(target.type, target.groupId);
      else initialFindHomeConfig = target;
    },
    attachTimeline: attachTo(0),
    attachRanking: attachTo(2),
    attachFindHome(page: FindHomeIndexHandle | null) {
      findHome = page;
      if (page && initialFindHomeConfig) page.setInitialPage(initialFindHomeConfig);
      if (page) initialFindHomeConfig = undefined;
      attachToFind(page);
    },
  };
}
