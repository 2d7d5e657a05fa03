import type {Page} from 'playwright-core';

export interface AuthorisationResult {
  /** How the authorisation ends. */
  event: 'OnComplete' | 'OnError' | 'OnCancel';
  DATA?: string;
  openId?: string;
}

/**
 * Adds an imitation of the native module for sharing, which only phone builds have. Users can then sign in with the
 * given account of another application.
 */
export async function mockShareModule(page: Page, thirdPartyAccount: AuthorisationResult) {
  // esbuild wraps named functions in this helper, which doesn't exist in the page
  await page.addInitScript('globalThis.__name = named => named');
  await page.addInitScript(given => {
    const listeners: Record<string, (data: object) => void> = {};
    const scope = globalThis as any;
    scope.thirdPartyAccount = given;
    const kinds: Record<number, string> = {22: 'weixin', 24: 'qq'};
    const ShareSDKManagerAndroid = {
      addListener: (event: string, listener: (data: object) => void) => (listeners[event] = listener),
      authorize: (platformType: number) =>
        setTimeout(
          () => listeners[scope.thirdPartyAccount.event]({platformType, action: 1, DATA: scope.thirdPartyAccount.DATA}),
          50,
        ),
      getAuthInfo(platformType: number, answer: (info: string) => void) {
        const {openId} = scope.thirdPartyAccount;
        const unionId = platformType === 22 ? `union-${openId}` : undefined;
        const profile = {userName: '山那边', userGender: '1', userIcon: ''};
        const token = `${kinds[platformType]}:${openId}`;
        answer(JSON.stringify({token, expiresTime: 1999999999, userID: openId, unionId, ...profile}));
      },
      isClientValid: (_type: number, answer: (valid: string) => void) => answer('1'),
      tryPromiseLocalVersion: async () => ({}),
    };
    scope.nativeModuleProxy = {ShareSDKManagerAndroid};
  }, thirdPartyAccount);
}
