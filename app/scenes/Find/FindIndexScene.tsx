import {useEffect, useRef} from 'react';
import {useScene} from '@/app/router';
import {ActiveUserContainer} from '@/packages/user/containers/ActiveUserContainer';
import {FindIndexView, type FindIndexViewHandle, injectedActions, injectedProps} from './FindIndexView';
import type {FindTabTarget} from './findTabs';

/** Each of these props makes the open page do something once. The page then clears the prop. */
export interface FindIndexProps {
  refreshCurrentPage?: boolean;
  refreshToFindHomeIndex?: FindTabTarget;
}

/** The first tab of the app: timeline, discovery and rankings. */
export default function FindIndexScene({refreshCurrentPage, refreshToFindHomeIndex}: FindIndexProps) {
  const view = useRef<FindIndexViewHandle>(null);
  const {refresh} = useScene();
  useEffect(() => {
    if (!refreshCurrentPage) return;
    refresh({refreshCurrentPage: undefined});
    view.current?.refreshCurrentPage();
  }, [refreshCurrentPage, refresh]);
  useEffect(() => {
    if (!refreshToFindHomeIndex) return;
    refresh({refreshToFindHomeIndex: undefined});
    view.current?.showFindHome(refreshToFindHomeIndex);
  }, [refreshToFindHomeIndex, refresh]);
  return (
    <ActiveUserContainer
      ref={view}
      component={FindIndexView}
      injectedProps={injectedProps}
      injectedActions={injectedActions}
    />
  );
}
