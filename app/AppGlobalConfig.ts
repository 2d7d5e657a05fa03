import {initRouterIntercept} from '@/app/router/intercept';
import type {AppStore} from '@/app/services/currentStore';
import {onStillMissing} from '@/packages/common/useLoaded';
import {DeepLinkRoutes} from './links';
import {LeavingModel} from './listeners/LeavingModel';
import {LinkingModel} from './listeners/LinkingModel';
import {MessagingModel} from './listeners/MessagingModel';
import {NotificationModel} from './listeners/NotificationModel';
import {lookForNewerBuild} from './listeners/newerBuild';
import {OpenTextModel} from './listeners/OpenTextModel';
import {hasFindTab} from './scenes/Find/findTabs';
import {registerLinks} from './services/LinkRouter';

registerLinks(DeepLinkRoutes);

interface Model {
  removeModel?(): void;
}

/** What listens for the whole application while its root is mounted. */
export class AppGlobalConfig {
  private readonly models: Model[];

  constructor(store: AppStore) {
    this.models = [
      new NotificationModel(store),
      new LinkingModel(store),
      new OpenTextModel(store),
      new LeavingModel(store),
      new MessagingModel(store),
    ];
    onStillMissing(lookForNewerBuild);
    initRouterIntercept(store, target => hasFindTab(store.getState(), target));
  }

  onAppExit() {
    for (const model of this.models) model.removeModel?.();
  }
}
