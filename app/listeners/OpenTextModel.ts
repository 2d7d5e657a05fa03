import {onReconnected} from '@/app/platform/network';
import {textsLeftBy} from '@/app/scenes/Publish/saving/openTexts';
import {type AppStore, getSaving} from '@/app/services/currentStore';
import {activeUserAndToken} from '@/packages/user/selectors/session';

/** Makes drafts of what somebody was writing when the application ended, as soon as he is there again. */
export class OpenTextModel {
  private writer?: string;
  private readonly stops: (() => void)[];

  constructor(private readonly store: AppStore) {
    this.stops = [onReconnected(this.recover), store.subscribe(this.look)];
    getSaving().restored.then(this.look);
  }

  private readonly look = () => {
    const {activeUser, token} = activeUserAndToken(this.store.getState());
    const writer = token ? activeUser : undefined;
    if (writer === this.writer) return;
    this.writer = writer;
    this.recover();
  };

  private readonly recover = async () => {
    if (!this.writer || !(await textsLeftBy(this.writer)).length) return;
    const {recoverTexts} = await import('@/app/scenes/Publish/saving/recoverTexts');
    await this.store.dispatch(recoverTexts());
  };

  removeModel() {
    for (const stop of this.stops) stop();
  }
}
