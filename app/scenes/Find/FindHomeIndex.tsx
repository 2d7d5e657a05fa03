import {memo, type Ref, useLayoutEffect, useRef, useState} from 'react';
import {EmptyView, LoadFailedView} from '@/app/components/lists/EmptyView';
import {LoadingView} from '@/app/components/lists/LoadingView';
import {SwipePages, type SwipePagesHandle} from '@/app/components/tabs/SwipePages';
import {useHandle} from '@/app/components/useHandle';
import type {HomeTab} from '@/packages/common/contract/app';
import type {Banner} from '@/packages/common/contract/shapes';
import {FindRecommend} from './FindRecommend';
import {FindTabStrip} from './FindTabStrip';
import {type FindHomeIndexHandle, type FindTabTarget, getShouldScrollToPage} from './findTabs';
import {LazyPage} from './LazyPage';

export interface FindHomeIndexProps {
  tabLabel: string;
  /** The tabs and banners that the backend's configuration lists. */
  pageConfig: {homeTabs: HomeTab[]; banners: Banner[]};
  /** Returns whether the configuration was loaded. */
  fetchConfig: () => Promise<boolean>;
  ref?: Ref<FindHomeIndexHandle>;
}

export type JumpToTab = (type: FindTabTarget['type'], groupId?: string, isMarked?: boolean) => void;

const loadPlate = () => import('../Plate/PlateWrapper').then(({PlateWrapper}) => PlateWrapper);
const loadCampusSquare = () => import('./CampusSquare').then(({CampusSquare}) => CampusSquare);
const loadActivities = () => import('./ActivitySquare').then(({ActivitySquareContainer}) => ActivitySquareContainer);
const loadWebTab = () => import('./WebTab').then(({WebTab}) => WebTab);

/** The discovery page. The backend's configuration lists its tabs. */
export const FindHomeIndex = memo(function FindHomeIndex({pageConfig, fetchConfig, ref}: FindHomeIndexProps) {
  const {homeTabs, banners} = pageConfig;
  const pages = useRef<SwipePagesHandle>(null);
  const initialTab = useRef<FindTabTarget>(undefined);
  const jumpIndex = useRef<number>(undefined);
  const [isReady, setReady] = useState(false);
  const [hasFailed, setFailed] = useState<boolean>();

  const refreshDatas = async () => {
    // shows a spinner, unless there are tabs already
    if (!homeTabs.length) setFailed(undefined);
    setFailed(!(await fetchConfig()));
  };
  const jumpToTab: JumpToTab = (type, groupId, isMarked) => {
    if (!pages.current) {
      initialTab.current = {type, groupId};
      return;
    }
    const index = getShouldScrollToPage(homeTabs, {type, groupId});
    if (index < 0) return;
    if (isMarked) jumpIndex.current = index;
    pages.current.goToPage(index);
  };
  useHandle(ref, {
    refreshDatas,
    jumpToTab,
    setInitialPage(target) {
      initialTab.current = target;
    },
  });
  // renders the tabs only after the parent has received `ref`, because the parent may call `setInitialPage`
  useLayoutEffect(() => setReady(true), []);

  if (!isReady) return null;
  if (!homeTabs.length) return <NoTabs hasFailed={hasFailed} reload={refreshDatas} />;
  const pageOf = (tab: HomeTab, index: number) => {
    const key = `${tab.type}_${index}`;
    switch (tab.type) {
      case 'recommend':
        return <FindRecommend key={key} config={tab} banners={banners} jumpToTab={jumpToTab} />;
      case 'plate': {
        const {groupId = '', groupUserId, hasBanner, isTeacherPlate} = tab;
        const getDefaultIndex = () => (jumpIndex.current === index ? 0 : 1);
        const plate = {groupId, groupUserId, hasBanner, isTeacherPlate, getDefaultIndex};
        return <LazyPage key={key} load={loadPlate} {...plate} />;
      }
      case 'campus':
        return <LazyPage key={key} load={loadCampusSquare} />;
      case 'activitySquare':
        return <LazyPage key={key} load={loadActivities} />;
      case 'web':
        return <LazyPage key={key} load={loadWebTab} url={tab.url} />;
      default:
        return <Nothing key={key} />;
    }
  };
  return (
    <SwipePages
      ref={pages}
      initialPage={Math.max(initialTab.current ? getShouldScrollToPage(homeTabs, initialTab.current) : 0, 0)}
      renderTabBar={bar => <FindTabStrip homeTabs={homeTabs} {...bar} />}
    >
      {homeTabs.map(pageOf)}
    </SwipePages>
  );
});

/** Replaces a tab whose type this version doesn't know yet. */
const Nothing = () => null;

/** Shown until the configuration has been loaded once. */
function NoTabs({hasFailed, reload}: {hasFailed?: boolean; reload: () => void}) {
  if (hasFailed === undefined) return <LoadingView />;
  return hasFailed ? <LoadFailedView reload={reload} /> : <EmptyView />;
}
