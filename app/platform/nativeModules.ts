import {NativeModules} from 'react-native';

interface Payment {
  setDebugModel(on: boolean): void;
  setDebug(on: boolean): void;
  getVersion(callback: (version: string) => void): void;
  /** Takes a charge and answers the result, both written as JSON. */
  createPayment(charge: string, callback: (result: string) => void): void;
}

export interface InstalledApps {
  isInstallQQ?: '1' | '0';
  isInstallWechat?: '1' | '0';
}

interface Sharing {
  isInstallQQOrWeChat(callback: (error: unknown, installed: InstalledApps) => void): void;
  getImsi(callback: (imsi?: string) => void): void;
  openMiniProgram(userName: string, path: string): void;
}

interface SharingAndroid {
  tryPromiseLocalVersion(): Promise<{IMSI?: string}>;
  /** "1" when the application behind a sharing channel is installed. */
  isClientValid(platformType: number, callback: (valid: string) => void): void;
  openMiniProgram(userName: string, path: string): void;
}

/**
 * Modules of the native build for payments, sharing and the accounts of other applications. Where the build has none
 * (Expo Go, the browser), each answers as on a phone without those applications.
 */
export const PingppModule: Payment = NativeModules.PingppModule ?? {
  setDebugModel: () => undefined,
  setDebug: () => undefined,
  getVersion: () => undefined,
  createPayment: (charge, callback) =>
    void payHere(JSON.parse(charge)).then(result => callback(JSON.stringify(result))),
};

interface Charge {
  channel?: string;
  /** Only the local backend's charges have one: whoever posts there has paid. */
  payUrl?: string;
}

async function payHere({channel, payUrl}: Charge) {
  if (!payUrl) return {pay_result: 'invalid', error_msg: channel === 'wx' ? 'wx_app_not_installed' : ''};
  const isPaid = await fetch(payUrl, {method: 'POST'}).then(
    ({ok}) => ok,
    () => false,
  );
  return {pay_result: isPaid ? 'success' : 'fail', error_msg: ''};
}

export const ShareSDKManager: Sharing = NativeModules.ShareSDKManager ?? {
  isInstallQQOrWeChat: callback => callback(undefined, {isInstallQQ: '0', isInstallWechat: '0'}),
  getImsi: callback => callback(undefined),
  openMiniProgram: () => undefined,
};

export const ShareSDKManagerAndroid: SharingAndroid = NativeModules.ShareSDKManagerAndroid ?? {
  tryPromiseLocalVersion: async () => ({}),
  isClientValid: (_platformType, callback) => callback('0'),
  openMiniProgram: () => undefined,
};
