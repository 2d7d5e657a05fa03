import {eventEmitterOf, nativeModules} from './nativeBridge';
import {osName} from './os';

interface Payment {
  setDebugModel(on: boolean): void;
  setDebug(on: boolean): void;
  getVersion(callback: (version: string) => void): void;
  /** Pays a charge. `charge` and `result` are JSON. */
  createPayment(charge: string, callback: (result: string) => void): void;
}

export interface InstalledApps {
  isInstallQQ?: '1' | '0';
  isInstallWechat?: '1' | '0';
}

/** A user's account at another app, such as WeChat. */
export interface ThirdPartyAccount {
  token?: string;
  expiresTime?: string | number;
  unionId?: string;
  userID?: string;
  userName?: string;
  userGender?: string | number;
  userIcon?: string;
}

interface Sharing {
  registerApp(): void;
  shareParams(params: object): void;
  authorize(platformType: number): void;
  hasAuthorized(platformType: number): void;
  cancelAuthorize(platformType: number): void;
  getUserInfo(platformType: number, callback: (error: unknown, info: ThirdPartyAccount) => void): void;
  isInstallQQOrWeChat(callback: (error: unknown, installed: InstalledApps) => void): void;
  getImsi(callback: (imsi?: string) => void): void;
  openMiniProgram(userName: string, path: string): void;
}

interface SharingAndroid {
  /** Shares to one app. `params` is JSON. */
  share(platformType: number, params: string): void;
  /** Opens the module's own menu of applications. */
  onekeyShare(platformType: number, params: string | object): void;
  authorize(platformType: number): void;
  isAuthValid(platformType: number): void;
  removeAccount(platformType: number): void;
  /** Returns the account as JSON. */
  getAuthInfo(platformType: number, callback: (info: string) => void): void;
  tryPromiseLocalVersion(): Promise<{IMSI?: string}>;
  /** Passes "1" to `callback` if the app of this platform is installed. */
  isClientValid(platformType: number, callback: (valid: string) => void): void;
  openMiniProgram(userName: string, path: string): void;
}

/**
 * Modules of the native build for payments, sharing and accounts of other apps. If the build has none (Expo Go,
 * browsers), they behave as on a phone without those apps.
 */
export const PingppModule: Payment = nativeModules.PingppModule ?? {
  setDebugModel: () => undefined,
  setDebug: () => undefined,
  getVersion: () => undefined,
  createPayment: (charge, callback) =>
    void payWithoutModule(JSON.parse(charge)).then(result => callback(JSON.stringify(result))),
};

interface Charge {
  channel?: string;
  /** Only set by the local backend: a POST to this address counts as the payment. */
  payUrl?: string;
}

async function payWithoutModule({channel, payUrl}: Charge) {
  if (!payUrl) return {pay_result: 'invalid', error_msg: channel === 'wx' ? 'wx_app_not_installed' : ''};
  const isPaid = await fetch(payUrl, {method: 'POST'}).then(
    ({ok}) => ok,
    () => false,
  );
  return {pay_result: isPaid ? 'success' : 'fail', error_msg: ''};
}

const nothing = () => undefined;

export const ShareSDKManager: Sharing = nativeModules.ShareSDKManager ?? {
  registerApp: nothing,
  shareParams: nothing,
  authorize: nothing,
  hasAuthorized: nothing,
  cancelAuthorize: nothing,
  getUserInfo: nothing,
  isInstallQQOrWeChat: callback => callback(undefined, {isInstallQQ: '0', isInstallWechat: '0'}),
  getImsi: callback => callback(undefined),
  openMiniProgram: nothing,
};

export const ShareSDKManagerAndroid: SharingAndroid = nativeModules.ShareSDKManagerAndroid ?? {
  share: nothing,
  onekeyShare: nothing,
  authorize: nothing,
  isAuthValid: nothing,
  removeAccount: nothing,
  getAuthInfo: nothing,
  tryPromiseLocalVersion: async () => ({}),
  isClientValid: (_platformType, callback) => callback('0'),
  openMiniProgram: nothing,
};

const shareModule = osName === 'ios' ? nativeModules.ShareSDKManager : nativeModules.ShareSDKManagerAndroid;
export const hasShareModule = Boolean(shareModule);

/**
 * Calls `tell` for each event of the share module. `result` is 0 for success, 1 for failure, 2 if the user has
 * cancelled.
 */
export function onShareEvents(tell: (result: number, data: object) => void) {
  if (!hasShareModule) return;
  const emitter = eventEmitterOf(shareModule);
  const names = osName === 'ios' ? ['success', 'fail', 'cancel'] : ['OnComplete', 'OnError', 'OnCancel'];
  names.forEach((name, result) => void emitter.addListener(name, (data: object) => tell(result, data ?? {})));
}
