import {askForSchool} from '@/app/components/overlays/askForSchool';
import {showGuidance} from '@/app/components/overlays/DialogManager';
import {PAGE_HEIGHT, PAGE_WIDTH} from '@/app/components/pageMetrics';
import type {TouchButtonHandle} from '@/app/components/TouchButton';
import {Colors} from '@/app/constants/Theme';
import {PERSIST_KEY_PREFIX} from '@/app/environment';
import {keyValueStore} from '@/app/platform/keyValueStore';
import {currentScene, open, setActiveTab, setPrevStatusBar, setStatusBar} from '@/app/router';
import {fetchUserAchvData} from '@/app/services/AchvDataApi';
import {collectStatDatas} from '@/app/services/analytics';
import {getPersistence} from '@/app/services/currentStore';
import {outcome} from '@/packages/common/outcome';
import {handleClickDialogButton, type RatingProps} from './appScore';

export interface TabPressProps extends RatingProps {
  tabIndex: number;
  focused: boolean;
  activeUserId?: string;
  userInfo: {type?: string};
  userAchvDatas: {hasSchool?: boolean};
  havePostActivityArticlePerm: boolean;
  havePostSiteNotifyArticlePerm: boolean;
  fetchUserDetailInfo: (params: {userId: string}) => unknown;
}

export interface TabPress {
  props: TabPressProps;
  latest: () => TabPressProps;
  isLogined: boolean;
  button: TouchButtonHandle;
}

interface PressedTab {
  onPress: (press: TabPress) => unknown;
  /** False for the publish tab, which has no page. */
  isScene: boolean;
}

/** Index of the tapped icon, while `isUserLogined` is still pending. */
let pressed: number | undefined;

export async function onTabIconPressed(
  {onPress, isScene}: PressedTab,
  latest: () => TabPressProps,
  button: TouchButtonHandle,
) {
  const icon = latest().tabIndex;
  // a double tap would open the page or the card twice
  if (pressed === icon) return;
  pressed = icon;
  const isLogined = await isUserLogined(latest);
  // only the icon that was tapped last counts
  if (pressed !== icon) return;
  pressed = undefined;
  const props = latest();
  const {tabIndex, focused} = props;
  if (focused) return;
  if (isScene) setActiveTab(tabIndex);
  onPress({props, latest, isLogined, button});
}

/**
 * While the session is being restored, the saved session decides whether a user is signed in. Later the store decides,
 * because other windows save their own users.
 */
const isUserLogined = (latest: () => TabPressProps): Promise<boolean> =>
  Promise.race([getPersistence().restored.then(() => Boolean(latest().activeUserId)), isSavedLogined(latest())]);

/** Falls back to the store if no session is saved or it can't be read. */
async function isSavedLogined({activeUserId}: TabPressProps): Promise<boolean> {
  try {
    const saved = await keyValueStore.get(`${PERSIST_KEY_PREFIX}user`);
    return Boolean(JSON.parse(saved ?? '').activeUser);
  } catch {
    return Boolean(activeUserId);
  }
}

const report = (event: {event: string; code?: number}) => collectStatDatas(event);

export function showFindPage() {
  setStatusBar({isDark: true});
  report({event: '底部导航-点击发现', code: 20201});
  open('FIND_INDEX', {refreshCurrentPage: true});
}

export function showLibrary() {
  setStatusBar({bgColor: Colors.trans});
  open('DOCUMENT_INDEX');
}

export async function chooseArticleType({props, isLogined, button}: TabPress) {
  const {userInfo, havePostActivityArticlePerm, havePostSiteNotifyArticlePerm} = props;
  if (!isLogined) return open('LOGIN_VIEW');
  const scene = currentScene()?.id;
  const needsSchool = userInfo.type === 'normal' && (await lacksSchool(props, button));
  if (currentScene()?.id !== scene) return;
  if (needsSchool) return askForSchool();
  showGuidance({
    guidanceType: 'chooseArticleType',
    modelStyle: {width: PAGE_WIDTH, height: PAGE_HEIGHT, borderRadius: 0},
    havePostActivityArticlePerm,
    havePostSiteNotifyArticlePerm,
    // the card hides the status bar. Its buttons show the bar again, but the back button only calls `cancelEvent`
    cancelEvent: () => setPrevStatusBar(),
  });
}

const SHORT_WAIT = 300;

/**
 * Requests `hasSchool` again, because joining a class also sets the user's school. If the request fails, the user can
 * write anyway.
 */
async function lacksSchool({activeUserId, userAchvDatas}: TabPressProps, button: TouchButtonHandle): Promise<boolean> {
  if (userAchvDatas.hasSchool) return false;
  const timer = setTimeout(() => button.handleLoading(true), SHORT_WAIT);
  const answer = await fetchUserAchvData({userId: activeUserId!, noCache: true}).catch(() => undefined);
  clearTimeout(timer);
  button.handleLoading(false);
  return answer?.hasSchool === false;
}

export function showMessages() {
  setStatusBar({isDark: true});
  open('MESSAGE_INDEX');
}

export function showMine({props, latest, isLogined}: TabPress) {
  handleClickDialogButton('addClickCount', latest);
  setStatusBar({isDark: true});
  report({event: '我的-点击我的模块按钮'});
  open('MINE_INDEX');
  // if the request fails, the stored profile remains
  if (isLogined && props.activeUserId) outcome(props.fetchUserDetailInfo, {userId: props.activeUserId});
}
