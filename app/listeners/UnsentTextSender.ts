import {AppState} from 'react-native';
import {onReconnected} from '@/app/platform/network';
import {windows} from '@/app/platform/windows';
import {type AppStore, getPersistence} from '@/app/services/currentStore';
import {activeUserAndToken} from '@/packages/user/selectors/session';

/** Milliseconds until a window that the user closes has ended. */
const UNTIL_CLOSED = 500;

/**
 * Saves texts that the backend doesn't have yet, as soon as their author signs in, returns to the app or is online
 * again.
 */
export class UnsentTextSender {
  private writer?: string;
  private isRemoved = false;
  private readonly stops: (() => void)[];

  constructor(private readonly store: AppStore) {
    const appState = AppState.addEventListener('change', this.onAppState);
    const stopListening = windows.onReleasedDrafts(() => this.onAppState('active'));
    this.stops = [onReconnected(this.send), () => appState.remove(), stopListening];
    // the store has no signed-in user before the saved state is restored
    getPersistence().restored.then(() => {
      if (this.isRemoved) return;
      this.stops.push(store.subscribe(this.checkUser));
      this.checkUser();
    });
  }

  private readonly checkUser = () => {
    const {activeUser, token} = activeUserAndToken(this.store.getState());
    const writer = token ? activeUser : undefined;
    if (writer === this.writer) return;
    this.writer = writer;
    this.begin();
  };

  private readonly begin = async () => {
    // take over texts that the user wrote in another window
    if (this.writer) await getPersistence().adoptReleasedDrafts();
    this.restorePictures();
    this.send();
  };

  private readonly restorePictures = async () => {
    const {draftById} = this.store.getState().feed;
    const isAwaited = draftById.some(draft => 'awaits' in draft && draft.awaits !== undefined);
    if (!this.writer || !isAwaited) return;
    const {recoverAwaitedPictures} = await import('@/app/services/awaitedPictures');
    await this.store.dispatch(recoverAwaitedPictures());
  };

  /** A phone may keep the app open for weeks, so texts are also adopted and saved when the user returns to it. */
  private readonly onAppState = async (state: string) => {
    if (state !== 'active') return;
    await getPersistence().adoptReleasedDrafts();
    this.send();
    // if the user has just closed another window, that window may still be ending, and keeps its drafts until then
    await new Promise(resolve => setTimeout(resolve, UNTIL_CLOSED));
    if (this.isRemoved) return;
    const {draftById} = this.store.getState().feed;
    await getPersistence().adoptReleasedDrafts();
    if (this.store.getState().feed.draftById !== draftById) this.send();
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
