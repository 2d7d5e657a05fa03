import {needIgnoreRoutes} from '@/app/constants/AppConfigTables';
import {calcuStatFromParam, parseFeedFromParam} from '@/app/constants/attribution';
import {exitApp} from '@/app/platform/backButton';
import {osName} from '@/app/platform/os';
import {showSystemToast} from '@/app/platform/systemToast';
import type {RootState} from '@/packages/common/state';
import {feedById} from '@/packages/content/model/feed/lookups';
import {installRules, open, type PopOptions, pop} from './index';
import {currentScene, getRoutes, refresh, type SceneRoute} from './navigation';
import {blockPresses} from './PressGuard';
import {
  closeOverlays,
  type OpenMode,
  openScene,
  popScene,
  popToFirst,
  popToRoute,
  resetToHome,
  showsFirstTab,
} from './sceneActions';
import {isOverlay, type SceneKey} from './sceneKeys';

interface FeedDetailProps {
  feedId: string;
  type?: OpenMode;
  from?: string;
  [name: string]: any;
}

interface FindTarget {
  type: 'plate' | 'campus' | 'activitySquare';
  groupId?: string;
}

const HOME = 'HOME_TABS';
const TWICE_WITHIN = 2000;
// Scenes on which the back button leaves the app when it is pressed twice. The find page is the first page. The other
// two belong to the registration: a user who left them would have no name or school.
const LEFT_ON_SECOND_PRESS = ['FIND_INDEX', 'IDENTITY_SCHOOL_INFO_VIEW', 'COMPLETE_BASIC_INFOS'];

let lastBackPress = 0;

/**
 * Installs the rules for opening and closing scenes. `hasFindTab` returns whether the find page has a tab for the
 * target, which the backend decides.
 */
export function initRouterIntercept(store: {getState(): RootState}, hasFindTab: (target: FindTarget) => boolean) {
  const openTabOr = (key: SceneKey, target: FindTarget, props: object) =>
    hasFindTab(target) ? openFindPage({refreshToFindHomeIndex: target}) : openScene(key, props);
  installRules({
    pop: popByRules,
    back: () => (LEFT_ON_SECOND_PRESS.includes(currentScene()?.key ?? '') ? leaveOnSecondPress() : pop()),
    open: {
      FEED_DETAIL: (props: FeedDetailProps) => openFeed(store.getState(), props),
      FIND_INDEX_HOME: openFindPage,
      ACTIVITY_SPECIAL_BANNER: props => openTabOr('ACTIVITY_SPECIAL_BANNER', {type: 'activitySquare'}, props),
      CAMPUS_SQUARE: props => openTabOr('CAMPUS_SQUARE', {type: 'campus'}, props),
      PLATE_HOME_VIEW: (props: {groupId?: string}) =>
        props.groupId && openTabOr('PLATE_HOME_VIEW', {type: 'plate', groupId: props.groupId}, props),
    },
  });
}

/** Opens an article. If it announces an activity, the activity's page opens instead. */
function openFeed(state: RootState, props: FeedDetailProps) {
  const feed = feedById(state, props.feedId);
  if (feed?.category !== 'activityFeed' || !feed.relatedActivityId) return openScene('FEED_DETAIL', props);
  open('ACTIVITY_PRACTICE_DETAILS', {
    groupId: feed.relatedActivityId,
    groupType: 'activity',
    type: props.type ?? 'push',
    from: props.from && calcuStatFromParam('activity', parseFeedFromParam(props.from)),
  });
}

function openFindPage(props: object = {}) {
  closeOverlays();
  popToFirst();
  // switching to another tab, or to another page of the find tab, doesn't block presses by itself
  blockPresses();
  if (showsFirstTab()) refresh(props);
  else openScene('FIND_INDEX', props);
}

function popByRules(options: PopOptions): boolean {
  const routes = getRoutes();
  const isHome = routes.at(-1)?.routeName === HOME;
  if (isOverlay(currentScene()?.key ?? '')) {
    const goesFurther = options.popNum || options.popActionName || options.currentScene;
    // the home tabs can't be closed, so if they are below the overlay, only the overlay closes
    if (!goesFurther || isHome) return popScene(options);
    popScene();
  }
  const target = isHome ? undefined : targetOf(routes, options);
  if (!target) return popScene(options);
  if (target.routeName === HOME) resetToHome();
  else popToRoute(target.key);
  if (options.popNum && options.refresh) refresh(options.refresh);
  return true;
}

/** The route to go back to, if `options` names one. */
function targetOf(routes: SceneRoute[], options: PopOptions): Pick<SceneRoute, 'routeName' | 'key'> | undefined {
  const {popNum, popActionName} = options;
  if (popNum) return routes.at(-1 - popNum);
  if (options.currentScene === 'FEED_DETAIL') {
    return routes.findLast(({routeName}) => routeName !== 'FEED_DETAIL' && !needIgnoreRoutes.includes(routeName));
  }
  if (popActionName === HOME) return {routeName: HOME, key: HOME};
  return routes.findLast(({routeName}) => routeName === popActionName);
}

function leaveOnSecondPress(): true {
  const now = Date.now();
  if (now - lastBackPress > TWICE_WITHIN) {
    showSystemToast('再按一次退出');
    lastBackPress = now;
  } else if (osName === 'android') exitApp();
  return true;
}
