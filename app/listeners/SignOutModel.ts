import {windows} from '@/app/platform/windows';
import {type AppStore, getPersistence} from '@/app/services/currentStore';
import {followSignOut} from '@/app/store/sessionCheck';
import {outcome} from '@/packages/common/outcome';
import {withTimeout} from '@/packages/common/withTimeout';
import {activeUserAndToken} from '@/packages/user/selectors/session';

/** Signs the user out in all windows of the browser when one of them signs out, for whatever reason. */
export class SignOutModel {
  private user?: string;
  /** The user who is being signed out here because another window has signed out. */
  private follows?: string;
  private following: Promise<void>;
  private isRemoved = false;
  private readonly stops: (() => void)[];

  constructor(private readonly store: AppStore) {
    this.stops = [windows.onSignOut(this.follow)];
    // nobody is signed in here before the saved state is restored
    this.following = getPersistence().restored.then(() => {
      if (this.isRemoved) return;
      this.stops.push(store.subscribe(this.look));
      this.look();
    });
  }

  private readonly look = () => {
    const {activeUser, token} = activeUserAndToken(this.store.getState());
    const left = this.user;
    this.user = token ? activeUser : undefined;
    if (left && left !== this.user && left !== this.follows) this.tell(left);
  };

  /** Saves first, because the other windows look up in the storage who is signed in. */
  private async tell(userId: string) {
    await withTimeout(getPersistence().flush());
    windows.announceSignOut(userId);
  }

  private readonly follow = (userId: string) => {
    this.following = this.following.then(async () => {
      this.follows = userId;
      // a failed sign-out must not keep the next one from being followed
      await outcome(() => this.store.dispatch(followSignOut(userId)));
      this.follows = undefined;
    });
  };

  removeModel() {
    this.isRemoved = true;
    for (const stop of this.stops) stop();
  }
}
