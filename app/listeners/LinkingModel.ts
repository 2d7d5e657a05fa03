import {firstPaint} from '@/app/platform/firstPaint';
import {getLaunchUrl, onIncomingUrl} from '@/app/platform/incomingLinks';
import {ShareSDKManager} from '@/app/platform/nativeModules';
import {onReconnected} from '@/app/platform/network';
import {osName} from '@/app/platform/os';
import {isContainHomeTabs} from '@/app/router';
import {updateThirdAppInstalledAction} from '@/app/services/config';
import type {AppStore} from '@/app/services/currentStore';
import {changeLinkingState, isLaunchByUrl} from '@/app/services/deepLinking';
import {LinkRouter} from '@/app/services/LinkRouter';

// without a network, the code of the update check may fail to load; the next reconnect tries again
const lookForUpdate = () =>
  import('@/app/scenes/About/updateVersion').then(
    ({updateVersion}) => updateVersion(true),
    () => undefined,
  );

/** Opens links from outside the app. Looks for a new version at the start and whenever the network returns. */
export class LinkingModel {
  private readonly stopUrls: () => void;
  private readonly stopNetwork: () => void;

  constructor({dispatch, getState}: AppStore) {
    if (osName === 'ios') {
      ShareSDKManager.isInstallQQOrWeChat((_error, thirdAppInstalled) =>
        dispatch(updateThirdAppInstalledAction({thirdAppInstalled})),
      );
    }
    LinkRouter.initLinking({getState});
    // store the URL until the home tabs are shown and open it: they would cover a page that opens before them
    const storeUrl = (url?: string) => {
      // while one URL is waiting, later ones are dropped
      if (!isLaunchByUrl(getState())) dispatch(changeLinkingState({isLaunchByUrl: Boolean(url), url}));
    };
    this.stopUrls = onIncomingUrl(({url}) => {
      if (!isContainHomeTabs()) storeUrl(url);
      else if (!isLaunchByUrl(getState())) LinkRouter.openLinkingUrl({url});
    });
    getLaunchUrl().then(storeUrl, () => storeUrl());
    firstPaint.then(lookForUpdate);
    this.stopNetwork = onReconnected(lookForUpdate);
  }

  removeModel() {
    this.stopNetwork();
    this.stopUrls();
    LinkRouter.resetRoutes();
    LinkRouter.resetSchemes();
  }
}
