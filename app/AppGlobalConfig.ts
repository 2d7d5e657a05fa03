import {initRouterIntercept} from '@/app/router/intercept';
import type {AppStore} from '@/app/store/current';

interface Model {
  removeModel?(): void;
}

/** What listens for the whole application while its root is mounted. */
export class AppGlobalConfig {
  private readonly models: Model[] = [];

  constructor(store: AppStore) {
    initRouterIntercept(store);
  }

  onAppExit() {
    for (const model of this.models) model.removeModel?.();
  }
}
