import {useEffect, useRef} from 'react';
import {useScene} from '@/app/router';
import {onAppStateChange} from '@/app/services/appState';
import {fetchConfig, getConfig} from '@/app/services/config';
import type {RootState} from '@/packages/common/state';
import {fetchUserFollowStatus} from '@/packages/user';
import {ActiveUserContainer} from '@/packages/user/containers/ActiveUserContainer';
import {getUserFollowInfoCount} from '@/packages/user/selectors';
import {FindIndexView, type FindIndexViewHandle} from './FindIndexView';
import type {FindTabTarget} from './findTabs';

/** Both ask for one thing to be done, and are cleared with it. */
export interface FindIndexProps {
  refreshCurrentPage?: boolean;
  refreshToFindHomeIndex?: FindTabTarget;
}

const injectedProps = {
  pageConfig: (state: RootState) => getConfig(state).mainPage,
  followCount: getUserFollowInfoCount,
};
const injectedActions = {fetchConfig, fetchUserFollowStatus, onAppStateChange};

/** The first tab: what happens around the user, what there is to find, and the rankings. */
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
