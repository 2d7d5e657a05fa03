import {getLaunchUrl, onIncomingUrl} from '@/app/platform/incomingLinks';
import {ShareSDKManager} from '@/app/platform/nativeModules';
import {onReconnected} from '@/app/platform/network';
import {osName} from '@/app/platform/os';
import {isContainHomeTabs} from '@/app/router';
import {updateVersion} from '@/app/scenes/About/updateVersion';
import {updateThirdAppInstalledAction} from '@/app/services/config';
import type {AppStore} from '@/app/services/currentStore';
import {changeLinkingState, isLaunchByUrl} from '@/app/services/deepLinking';
import {LinkRouter} from '@/app/services/LinkRouter';

/** Follows addresses from outside, and asks for a new version at the start and whenever the network comes back. */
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
    // only noted here: the home tabs open it once they stand, and would cover it before
    const note = (url?: string) => {
      // until the first address is open, it comes first
      if (!isLaunchByUrl(getState())) dispatch(changeLinkingState({isLaunchByUrl: Boolean(url), url}));
    };
    this.stopUrls = onIncomingUrl(({url}) => {
      if (!isContainHomeTabs()) note(url);
      else if (!isLaunchByUrl(getState())) LinkRouter.openLinkingUrl({url});
    });
    getLaunchUrl().then(note, () => note());
    updateVersion(true);
    this.stopNetwork = onReconnected(() => updateVersion(true));
  }

  removeModel() {
    this.stopNetwork();
    this.stopUrls();
    LinkRouter.resetRoutes();
    LinkRouter.resetSchemes();
  }
}
