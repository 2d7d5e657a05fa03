import {needIgnoreRoutes} from '@/app/constants/AppConfigTables';
import {calcuStatFromParam, parseFeedFromParam} from '@/app/constants/attribution';
import {exitApp} from '@/app/platform/backButton';
import {osName} from '@/app/platform/os';
import {showSystemToast} from '@/app/platform/systemToast';
import type {RootState} from '@/packages/common/state';
import {feedById} from '@/packages/content/model/feed/lookups';
import {installRules, open, type PopOptions} from './index';
import {
  currentScene,
  getRoutes,
  openScene,
  popScene,
  popToFirst,
  popToRoute,
  refresh,
  resetToHome,
  type SceneRoute,
  showsFirstTab,
} from './navigation';
import {isOverlay} from './sceneKeys';
import {setPrevStatusBar} from './statusBar';

interface FeedDetailProps {
  feedId: string;
  type?: 'push' | 'replace' | 'reset';
  from?: string;
  [name: string]: any;
}

const HOME = 'HOME_TABS';
const TWICE_WITHIN = 2000;
// These two can't be left halfway: a newcomer has no name or school yet.
const ONBOARDING = ['IDENTITY_SCHOOL_INFO_VIEW', 'COMPLETE_BASIC_INFOS'];

let lastBackPress = 0;

/** The rules of opening and closing that hold whoever asks. */
export function initRouterIntercept(store: {getState(): RootState}) {
  installRules({
    pop: popByRules,
    open: {
      FEED_DETAIL: (props: FeedDetailProps) => openFeed(store.getState(), props),
      FIND_INDEX_HOME: openFindPage,
      ACTIVITY_SPECIAL_BANNER: () => openFindTab({type: 'activitySquare'}),
      CAMPUS_SQUARE: () => openFindTab({type: 'campus'}),
      PLATE_HOME_VIEW: ({groupId}: {groupId?: string}) => groupId && openFindTab({type: 'plate', groupId}),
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
  popToFirst();
  if (showsFirstTab()) refresh(props);
  else openScene('FIND_INDEX', props);
}

const openFindTab = (target: {type: string; groupId?: string}) => openFindPage({refreshToFindHomeIndex: target});

function popByRules(options: PopOptions): boolean {
  const showing = currentScene()?.key ?? '';
  const routes = getRoutes();
  const top = routes.at(-1)?.routeName ?? '';
  if (isOverlay(showing)) {
    const goesFurther = options.popNum || options.popActionName || options.currentScene;
    // over the home tabs the overlay is all there is to close
    if (!goesFurther || top === HOME) return popScene(options);
    popScene();
  }
  setPrevStatusBar();
  if (top === HOME) return showing.includes('FIND_INDEX') ? leaveOnSecondPress() : popScene(options);
  if (ONBOARDING.some(key => top.includes(key))) return leaveOnSecondPress();
  const target = targetOf(routes, options);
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
