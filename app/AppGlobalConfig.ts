import {initRouterIntercept} from '@/app/router/intercept';
import type {AppStore} from '@/app/services/currentStore';
import {onLoadRetryFailed} from '@/packages/common/useLazyModule';
import {DeepLinkRoutes} from './links';
import {LinkingModel} from './listeners/LinkingModel';
import {MessagingModel} from './listeners/MessagingModel';
import {NotificationModel} from './listeners/NotificationModel';
import {reloadIfNewerBuild} from './listeners/newerBuild';
import {SignOutSync} from './listeners/SignOutSync';
import {UnsentTextSender} from './listeners/UnsentTextSender';
import {hasFindTab} from './scenes/Find/findTabs';
import {registerLinks} from './services/LinkRouter';

registerLinks(DeepLinkRoutes);

interface Model {
  removeModel?(): void;
}

/** The listeners of the whole app, active while its root is mounted. */
export class AppGlobalConfig {
  private readonly models: Model[];

  constructor(store: AppStore) {
    this.models = [
      new NotificationModel(store),
      new LinkingModel(store),
      new UnsentTextSender(store),
      new SignOutSync(store),
      new MessagingModel(store),
    ];
    onLoadRetryFailed(reloadIfNewerBuild);
    initRouterIntercept(store, target => hasFindTab(store.getState(), target));
  }

  onAppExit() {
    for (const model of this.models) model.removeModel?.();
  }
}
