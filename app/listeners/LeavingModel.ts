import {windows} from '@/app/platform/windows';
import {type AppStore, getSaving} from '@/app/services/currentStore';
import {leaveToo} from '@/app/store/sessionCheck';
import {outcome} from '@/packages/common/outcome';
import {withPatience} from '@/packages/common/withPatience';
import {activeUserAndToken} from '@/packages/user/selectors/session';

/** Who leaves one window of a browser, in whatever way, leaves them all. */
export class LeavingModel {
  private user?: string;
  /** Who is leaving because he left another window. */
  private follows?: string;
  private following: Promise<void>;
  private isRemoved = false;
  private readonly stops: (() => void)[];

  constructor(private readonly store: AppStore) {
    this.stops = [windows.onLeft(this.follow)];
    // until then nobody is signed in here whom it could be about
    this.following = getSaving().restored.then(() => {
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

  /** The others look who is saved as signed in. */
  private async tell(userId: string) {
    await withPatience(getSaving().flush());
    windows.tellLeft(userId);
  }

  private readonly follow = (userId: string) => {
    this.following = this.following.then(async () => {
      this.follows = userId;
      // one that fails must not keep the next from being followed
      await outcome(() => this.store.dispatch(leaveToo(userId)));
      this.follows = undefined;
    });
  };

  removeModel() {
    this.isRemoved = true;
    for (const stop of this.stops) stop();
  }
}
