import {windows} from '@/app/platform/windows';
import {type AppStore, getPersistence} from '@/app/services/currentStore';
import {signOutLikeOtherWindow} from '@/app/store/sessionCheck';
import {outcome} from '@/packages/common/outcome';
import {withTimeout} from '@/packages/common/withTimeout';
import {activeUserAndToken} from '@/packages/user/selectors/session';

/** Signs the user out in all windows of the browser when one of them signs out, for whatever reason. */
export class SignOutSync {
  private user?: string;
  /** The user who is being signed out here because another window has signed out. */
  private signingOutUser?: string;
  private queue: Promise<void>;
  private isRemoved = false;
  private readonly stops: (() => void)[];

  constructor(private readonly store: AppStore) {
    this.stops = [windows.onSignOut(this.onOtherSignOut)];
    // the store has no signed-in user before the saved state is restored
    this.queue = getPersistence().restored.then(() => {
      if (this.isRemoved) return;
      this.stops.push(store.subscribe(this.checkUser));
      this.checkUser();
    });
  }

  private readonly checkUser = () => {
    const {activeUser, token} = activeUserAndToken(this.store.getState());
    const previousUser = this.user;
    this.user = token ? activeUser : undefined;
    if (previousUser && previousUser !== this.user && previousUser !== this.signingOutUser) this.announce(previousUser);
  };

  /** Saves first, because the other windows look up in the storage who is signed in. */
  private async announce(userId: string) {
    await withTimeout(getPersistence().flush());
    windows.announceSignOut(userId);
  }

  private readonly onOtherSignOut = (userId: string) => {
    this.queue = this.queue.then(async () => {
      this.signingOutUser = userId;
      // `outcome` never rejects: a rejection here would make this window ignore all later sign-outs
      await outcome(() => this.store.dispatch(signOutLikeOtherWindow(userId)));
      this.signingOutUser = undefined;
    });
  };

  removeModel() {
    this.isRemoved = true;
    for (const stop of this.stops) stop();
  }
}
