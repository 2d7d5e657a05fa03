import {needIgnoreRoutes} from '@/app/constants/AppConfigTables';
import {calcuStatFromParam, parseFeedFromParam} from '@/app/constants/attribution';
import {exitApp} from '@/app/platform/backButton';
import {osName} from '@/app/platform/os';
import {showSystemToast} from '@/app/platform/systemToast';
import type {RootState} from '@/packages/common/state';
import {feedById} from '@/packages/content/model/feed/lookups';
import {installRules, open, type PopOptions, pop} from './index';
import {
  closeOverlays,
  type Entrance,
  openScene,
  popScene,
  popToFirst,
  popToRoute,
  resetToHome,
  showsFirstTab,
} from './moves';
import {currentScene, getRoutes, refresh, type SceneRoute} from './navigation';
import {holdPresses} from './PressGuard';
import {isOverlay, type SceneKey} from './sceneKeys';

interface FeedDetailProps {
  feedId: string;
  type?: Entrance;
  from?: string;
  [name: string]: any;
}

interface FindTarget {
  type: 'plate' | 'campus' | 'activitySquare';
  groupId?: string;
}

const HOME = 'HOME_TABS';
const TWICE_WITHIN = 2000;
// Before the find page there is nothing. The other two can't be left halfway: a newcomer has no name or school yet.
const LEFT_ON_SECOND_PRESS = ['FIND_INDEX', 'IDENTITY_SCHOOL_INFO_VIEW', 'COMPLETE_BASIC_INFOS'];

let lastBackPress = 0;

/** The rules of opening and closing that hold whoever asks. Which tabs the find page has, the backend decides. */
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

/** An article that belongs to an activity shows as the activity's page. */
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
  // another tab may come in, or another page of this one
  holdPresses();
  if (showsFirstTab()) refresh(props);
  else openScene('FIND_INDEX', props);
}

function popByRules(options: PopOptions): boolean {
  const routes = getRoutes();
  const isHome = routes.at(-1)?.routeName === HOME;
  if (isOverlay(currentScene()?.key ?? '')) {
    const goesFurther = options.popNum || options.popActionName || options.currentScene;
    // over the home tabs the overlay is all there is to close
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

/** The route that the options lead back to, where they name one. */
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
