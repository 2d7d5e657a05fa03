import {AppState} from 'react-native';
import {onReconnected} from '@/app/platform/network';
import {windows} from '@/app/platform/windows';
import {type AppStore, getSaving} from '@/app/services/currentStore';
import {activeUserAndToken} from '@/packages/user/selectors/session';

/** Sends what its writer wrote and the backend lacks, as soon as he is there again. */
export class OpenTextModel {
  private writer?: string;
  private isRemoved = false;
  private readonly stops: (() => void)[];

  constructor(private readonly store: AppStore) {
    const appState = AppState.addEventListener('change', this.comeBack);
    const stopHearing = windows.onWaiting(() => this.comeBack('active'));
    this.stops = [onReconnected(this.send), () => appState.remove(), stopHearing];
    // until then nobody has taken up his session
    getSaving().restored.then(() => {
      if (this.isRemoved) return;
      this.stops.push(store.subscribe(this.look));
      this.look();
    });
  }

  private readonly look = () => {
    const {activeUser, token} = activeUserAndToken(this.store.getState());
    const writer = token ? activeUser : undefined;
    if (writer === this.writer) return;
    this.writer = writer;
    this.begin();
  };

  private readonly begin = async () => {
    // what he left in another window
    if (this.writer) await getSaving().takeOver();
    this.takePictures();
    this.send();
  };

  private readonly takePictures = async () => {
    const {draftById} = this.store.getState().feed;
    const isAwaited = draftById.some(draft => 'awaits' in draft && draft.awaits !== undefined);
    if (!this.writer || !isAwaited) return;
    const {takeAwaitedPictures} = await import('@/app/services/awaitedPictures');
    await this.store.dispatch(takeAwaitedPictures());
  };

  /** On a phone, weeks may lie between two starts. */
  private readonly comeBack = async (state: string) => {
    if (state !== 'active') return;
    await getSaving().takeOver();
    await this.send();
  };

  private readonly send = async () => {
    const isUnsaved = this.store.getState().feed.draftById.some(draft => 'syncFlag' in draft && !draft.syncFlag);
    if (!this.writer || !isUnsaved) return;
    const {saveTexts} = await import('@/app/services/textWorker');
    await this.store.dispatch(saveTexts());
  };

  removeModel() {
    this.isRemoved = true;
    for (const stop of this.stops) stop();
  }
}
