import {useLayoutEffect} from 'react';
import {showToast} from '@/app/components/overlays/Toast';
import {
  hasShareModule,
  onShareEvents,
  ShareSDKManager,
  ShareSDKManagerAndroid,
  type ThirdPartyAccount,
} from '@/app/platform/nativeModules';
import {osName} from '@/app/platform/os';

const isIos = () => osName === 'ios';

const platformType = {
  Unknown: 0,
  SinaWeibo: 1,
  QZone: 6,
  WechatSession: 22,
  WechatTimeline: 23,
  QQFriend: 24,
  Wechat: 997,
  QQ: 998,
  Any: 999,
};
const actionType = {login: 1, share: 9};
const resultType = {success: 0, fail: 1, cancel: 2};

const NOT_INSTALLED = '你都没安装微信，干嘛调戏我';
const MISSING =
  /(WechatClientNotExist|WechatTimelineNotSupported|WechatFavoriteNotSupported|QQClientNotExist)Exception/;

export interface ShareResult {
  /** The reason of a failure. */
  DATA?: string;
  platformType?: number;
  /** One of `actionType`. */
  action?: number;
}

/** `result` is one of `resultType`. */
export type ShareHandler = (result: number, data: ShareResult) => void;

/** Shows a toast if the other app isn't installed, and returns whether it is missing. */
export function showMissingAppToast({DATA}: ShareResult): boolean {
  const isMissing = MISSING.test(String(DATA));
  if (isMissing) showToast({text: NOT_INSTALLED});
  return isMissing;
}

function showShareResult(result: number, data: ShareResult) {
  if (result === resultType.success) showToast({text: '分享成功', type: 'success'});
  else if (result === resultType.cancel) showToast({text: '分享已取消'});
  else if (!showMissingAppToast(data)) showToast({text: '分享失败'});
}

export interface ShareSubscription {
  handler: ShareHandler;
}

/** The handlers of the pages that wait for results. Only the last one is called. */
const subscriptions: ShareSubscription[] = [];
const report: ShareHandler = (result, data) => subscriptions.at(-1)?.handler(result, data);
onShareEvents(report);

/** Whether WeChat is installed. This isn't cached, because the user may install it at any time. */
const hasWechat = () =>
  new Promise<boolean>(answer => {
    if (isIos()) ShareSDKManager.isInstallQQOrWeChat((_error, apps) => answer(apps?.isInstallWechat === '1'));
    else ShareSDKManagerAndroid.isClientValid(platformType.WechatSession, valid => answer(valid === '1'));
  });

type ShareParams = Record<string, any>;

async function shareWithoutModule(params: ShareParams | string) {
  const {shareBySystem} = await import('./shareBySystem');
  const result = await shareBySystem(params);
  if (result !== undefined) report(result, {});
}

/** Sharing, signing in and opening mini programs through other apps on the phone. */
export const ShareService = {
  authType: {Both: 0, SSO: 1, Web: 2},
  contentType: {Auto: 0, Text: 1, Image: 2, WebPage: 3},
  platformType,
  actionType,
  resultType,
  /** `feedType` shares a link to the WeChat mini program. */
  shareType: {defaultType: 0, feedType: 1},
  installedType: {isWxAppAlready: 10, isWxApp: 11, isQqAppAlready: 12, isQqApp: 13},

  registerApp() {
    if (isIos()) ShareSDKManager.registerApp();
  },

  /** On Android `params` can also be JSON. Android shows a menu of its own unless `customizeShare` is set. */
  showShareActionSheet(params: ShareParams | string) {
    if (!hasShareModule) return void shareWithoutModule(params);
    if (isIos()) return ShareSDKManager.shareParams(params as ShareParams);
    if (typeof params === 'string' || !params.customizeShare) return ShareSDKManagerAndroid.onekeyShare(0, params);
    const {customizeShare, shareType, platformType: application, ...rest} = params;
    ShareSDKManagerAndroid.share(application, JSON.stringify(rest));
  },

  /** The handler of `callBack` receives the result, with `actionType.login` as `action`. */
  authorize(application: number) {
    const data = {DATA: 'WechatClientNotExistException', platformType: application, action: actionType.login};
    if (!hasShareModule) report(resultType.fail, data);
    else (isIos() ? ShareSDKManager : ShareSDKManagerAndroid).authorize(application);
  },

  hasAuthorized(application: number) {
    if (isIos()) ShareSDKManager.hasAuthorized(application);
    else ShareSDKManagerAndroid.isAuthValid(application);
  },

  cancelAuthorize(application: number) {
    if (isIos()) ShareSDKManager.cancelAuthorize(application);
    else ShareSDKManagerAndroid.removeAccount(application);
  },

  getUserInfo(application: number, done: (info: ThirdPartyAccount) => void) {
    if (isIos()) ShareSDKManager.getUserInfo(application, (error, info) => error || done(info));
    else ShareSDKManagerAndroid.getAuthInfo(application, info => done(JSON.parse(info)));
  },

  /**
   * Adds a handler for the results of sharing and signing in; the default one shows them as toasts. The handler stays
   * until `removerAllCallback`. Pages use `useShareResults`.
   */
  callBack(handler: ShareHandler = showShareResult): ShareSubscription {
    const subscription = {handler};
    subscriptions.push(subscription);
    return subscription;
  },

  /** Removes only the given subscription, by default the last one. The page below keeps its own. */
  removerAllCallback(subscription = subscriptions.at(-1)) {
    const index = subscription ? subscriptions.indexOf(subscription) : -1;
    if (index >= 0) subscriptions.splice(index, 1);
  },

  async openMiniProgram({userName = '', path = ''}: {userName?: string; path?: string} = {}) {
    if (!(await hasWechat())) return showToast({text: NOT_INSTALLED});
    (isIos() ? ShareSDKManager : ShareSDKManagerAndroid).openMiniProgram(userName, path);
  },
};

/** Shows the results of sharing in a toast as long as the page is open. */
export function useShareResults() {
  useLayoutEffect(() => {
    const subscription = ShareService.callBack();
    return () => ShareService.removerAllCallback(subscription);
  }, []);
}
