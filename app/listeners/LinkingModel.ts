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

// without a network there is neither an answer nor, perhaps, the code
const lookForUpdate = () =>
  import('@/app/scenes/About/updateVersion').then(
    ({updateVersion}) => updateVersion(true),
    () => undefined,
  );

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
