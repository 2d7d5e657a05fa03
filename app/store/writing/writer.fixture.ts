import {Device, type Window, type World} from './device.fixture';
import {type Oracle, type Seen, wordsOf} from './oracle.fixture';
import {pass, pick} from './time.fixture';

type Doing = () => Promise<unknown>;

/** Students often reuse titles, so several texts share one. */
const TITLES = ['周记', '周记', '日记'];

const told = ({title = '', content}: Seen = {}) => `${title}${wordsOf({content}).join('')}`;

/** Repeats each action as often as its number says, for a random choice. */
export const often = (doings: [Doing, number][]): Doing[] =>
  doings.flatMap(([doing, times]) => Array(times).fill(doing));

/** Waits for `work` for at most `ms`; returns whether it has ended. */
export async function answered(work: Promise<unknown>, ms: number): Promise<boolean> {
  let isDone = false;
  const end = () => {
    isDone = true;
  };
  work.then(end, end);
  return pass(ms, () => isDone);
}

/** An author with a browser and a phone, who uses one window at a time. */
export class Writer {
  readonly devices: Device[];
  private at: Window;

  constructor(
    private readonly world: World,
    private readonly oracle: Oracle,
    private readonly newSession: (isGuest?: boolean) => string,
    /** Whether he opens several browser windows. */
    private readonly hasWindows: boolean,
  ) {
    this.devices = [new Device('B', world, 90_000), new Device('P', world, -90_000)];
    const [browser, phone] = this.devices;
    phone.isAsleep = true;
    this.at = browser.open();
  }

  private chance = (share: number) => this.world.random() < share;
  private tell = (what: string) => this.world.tell(this.at.name, what);

  /** A pause of random length between two actions. */
  private pause = () =>
    pass(pick(this.world.random, [100, 700, 1600, 2500, 6000, 25_000]) * (0.5 + this.world.random()));

  async begin() {
    await pass(2000);
    await this.signIn();
  }

  async step() {
    const {at, world} = this;
    if (!at.isAlive) {
      await pass(1000 + 4000 * world.random());
      return this.start(at.device);
    }
    if (at.run.signedIn() !== this.oracle.writer) return this.signIn();
    if (this.chance(0.06)) at.writesLeft = 1 + Math.floor(8 * world.random());
    if (this.chance(0.06)) setTimeout(() => at.end(), 5000 * world.random());
    if (this.chance(at.device.isFull ? 0.2 : 0.02)) at.device.setFull(!at.device.isFull);
    if (this.chance(at.device.isOnline ? 0.05 : 0.3)) at.device.setOnline(!at.device.isOnline);
    await pick(world.random, at.scene ? this.atPage : this.atHome)();
    await this.pause();
  }

  private readonly write = async () => {
    const {at, oracle, world} = this;
    for (let words = 1 + Math.floor(3 * world.random()); words > 0 && at.isAlive && at.scene; words -= 1) {
      const {page, text} = at.scene;
      const {title, content} = page.text();
      const [old] = this.chance(0.15) ? wordsOf({content}) : [];
      if (old) {
        oracle.free([old]);
        page.write(title, content.replace(old, ''));
      } else page.write(title || this.newTitle(), content + oracle.newWord(text, at));
      this.tell(`writes ${told(page.text())}`);
      await pass(100 + 1200 * world.random());
    }
  };

  /** Some titles are words that the judge checks. */
  private newTitle(): string {
    const {at, oracle, world} = this;
    return this.chance(0.2) ? oracle.newWord(at.scene!.text, at) : pick(world.random, TITLES);
  }

  private readonly changeTitle = async () => {
    const {page} = this.at.scene!;
    const {title, content} = page.text();
    this.oracle.free(wordsOf({title}));
    page.write(this.newTitle(), content);
    this.tell(`calls it ${told(page.text())}`);
  };

  private readonly back = async () => {
    const {scene} = this.at;
    this.tell('goes back');
    scene?.page.back();
    await pass(15_000, () => this.at.scene !== scene || !this.at.isAlive);
  };

  private readonly publish = async () => {
    const {at, oracle} = this;
    const {page, text} = at.scene!;
    if (!wordsOf({content: page.text().content}).length) return;
    at.shown = {};
    page.publish();
    if (!(await pass(8000, () => at.shown.page?.key === 'TAG_MANAGER')) || !at.isAlive) return;
    await pass(300 + 1500 * this.world.random());
    if (!at.isAlive) return;
    let hasEnded = false;
    const {tags: chosen = [], operType, handlePublish} = at.shown.page!.props;
    const isNew = !chosen.length && operType === 'create';
    const tags = isNew ? [oracle.newChoice(text, at, 'tag')] : chosen;
    if (isNew) oracle.free(tags);
    const callback = () => {
      hasEnded = true;
      // the tag must be kept even if the publish has failed
      if (isNew && at.isAlive) oracle.count(tags[0]);
    };
    const privacy = this.chance(0.3);
    this.tell(privacy ? 'publishes for himself' : 'publishes');
    page.choose(tags);
    handlePublish({privacy, tags, ctrbTags: [], callback});
    await pass(this.chance(0.15) ? 4000 * this.world.random() : 120_000, () => hasEnded || !at.isAlive);
    // another device has changed the text: the author may choose a version now or later
    const row = at.isAlive && at.run.drafts().find(each => each.hasRemoteDraft && oracle.textOf(each) === text);
    if (hasEnded && at.shown.dialog && row && this.chance(0.8)) {
      hasEnded = false;
      if (this.chooseText(row)) await pass(120_000, () => hasEnded || !at.isAlive);
      else return;
    }
    if (!hasEnded) at.end();
  };

  private readonly addPicture = async () => {
    const {at, oracle} = this;
    const {page, text} = at.scene!;
    // a cover without a title or text isn't saved
    const isCover = this.chance(0.6) && Boolean(page.text().title);
    this.tell(isCover ? 'chooses a cover' : 'adds a picture');
    if (isCover) oracle.freeChoice(text, 'cover');
    // a full device can't store the cover, which may therefore be lost when the app ends
    at.namePicture = isCover && !at.device.isFull ? () => oracle.newChoice(text, at, 'cover') : undefined;
    // the album covers the page, so nothing else happens meanwhile
    await answered(page.addPicture(isCover), 4000);
  };

  /** Pastes a picture, or special characters that some programs insert. */
  private readonly paste = async () => {
    const {run, scene} = this.at;
    const {title, content} = scene!.page.text();
    const pasted = pick(this.world.random, [run.copiedPicture('https://files.test/a.png'), '\u2028', '\v']);
    this.tell('pastes from an article');
    scene!.page.write(title, content + pasted);
  };

  private readonly empty = async () => {
    const {page, text} = this.at.scene!;
    this.tell('empties the text');
    this.oracle.free(wordsOf(page.text()));
    this.oracle.freeChoice(text, 'cover');
    page.write('', '');
  };

  private readonly openDraft = async () => {
    const {run} = this.at;
    await answered(run.askDrafts(), pick(this.world.random, [300, 8000]));
    await this.chooseDraft();
  };

  private async chooseDraft(onSwitchDraft?: (draft: object) => void) {
    const rows = this.at.isAlive ? this.at.run.drafts() : [];
    if (rows.length) await this.pressDraft(pick(this.world.random, rows), onSwitchDraft);
  }

  private async pressDraft(row: ReturnType<Window['run']['drafts']>[number], onSwitchDraft?: (draft: object) => void) {
    const {at} = this;
    const {scene} = at;
    this.tell(`opens the draft ${told(row)}`);
    at.shown = {};
    at.run.pressDraft(row, false, onSwitchDraft);
    if (!row.hasRemoteDraft) return;
    // the app first fetches the other version
    await pass(10_000, () => Boolean(at.shown.dialog) || at.scene !== scene || !at.isAlive);
    const now = at.isAlive && at.run.drafts().find(each => each.draftId === row.draftId);
    if (now && at.shown.dialog) this.chooseText(now);
  }

  /** Chooses a version at random; returns whether it is this device's. */
  private chooseText(row: ReturnType<Window['run']['drafts']>[number]): boolean {
    const {at, oracle} = this;
    const {dialog} = at.shown;
    const there = row.remoteDraft ?? {};
    oracle.lookAtChoice(row, there);
    const isHere = this.chance(0.5);
    this.tell(`chooses ${isHere ? 'it' : told(there)} instead of ${isHere ? told(there) : 'it'}`);
    const [kept, left] = isHere ? [row, there] : [there, row];
    oracle.free(wordsOf(left).filter(word => !wordsOf(kept).includes(word)));
    // a cover that isn't uploaded yet can't be identified
    oracle.freeChoice(oracle.textOf(row), 'cover');
    (isHere ? dialog?.onConfirm : dialog?.onCancel)?.();
    return isHere;
  }

  private readonly openNew = async () => {
    this.tell('begins a text');
    this.at.write({category: 'originalFeed'});
    const {page} = this.at.scene!;
    page.write(this.newTitle(), '');
    this.tell(`writes ${told(page.text())}`);
    if (this.chance(0.4)) await this.write();
  };

  private readonly editArticle = async () => {
    const {at, world} = this;
    const articles = world.backend.db.find('Feed').filter(({article, active}) => article && active === 1);
    if (!articles.length) return;
    const {objectId, article} = pick(world.random, articles);
    this.tell(`opens the article ${told(world.backend.db.get('Article', article))}`);
    await answered(at.run.askArticle(objectId), pick(world.random, [300, 10_000]));
    // an earlier tap may have opened an editor by now
    if (!at.isAlive || this.at.scene) return;
    at.run.editArticle(objectId);
    await pass(8000, () => Boolean(at.scene) || !at.isAlive);
    if (at.scene) this.tell(`edits ${told(at.scene.page.text())}`);
  };

  private readonly deleteArticle = async () => {
    const {at, oracle, world} = this;
    const {db} = world.backend;
    const articles = db.find('Feed').filter(({article, active}) => article && active === 1);
    if (!articles.length) return;
    const {objectId, article} = pick(world.random, articles);
    const hasComments = this.chance(0.5);
    if (hasComments) oracle.comment(objectId);
    this.tell(`${hasComments ? 'empties' : 'deletes'} the article ${told(db.get('Article', article))}`);
    oracle.freeArticle(objectId, at.device, hasComments);
    await answered(at.run.deleteArticle(objectId, hasComments), 15_000);
  };

  private readonly deleteDraft = async () => {
    const {at, oracle, world} = this;
    const rows = at.run.drafts();
    if (!rows.length) return;
    const row = pick(world.random, rows);
    at.shown = {};
    at.run.pressDraft(row, true);
    this.tell(`deletes the draft ${told(row)}`);
    oracle.freeText(row);
    at.shown.dialog?.onConfirm?.();
    await pass(10_000 * world.random());
  };

  private readonly signOut = async () => {
    this.tell('signs out');
    if (this.at.wasFull) this.oracle.freeUnsent(this.at.device);
    await answered(this.at.run.signOut(), 10_000);
  };

  private readonly clearCache = async () => {
    if (this.chance(0.7)) return;
    this.tell('clears the cache');
    this.oracle.freeUnsent(this.at.device);
    await answered(this.at.run.clearCache(), 10_000);
  };

  /** Another user signs in on the device, writes a text and signs out. */
  private readonly lend = async () => {
    const {at, oracle} = this;
    await this.signOut();
    this.tell('lends the device');
    await answered(at.run.signIn(this.newSession(true)), 40_000);
    if (!at.isAlive || !at.run.signedIn()) return;
    oracle.lookAtDrafts(at.run.drafts(), true);
    at.write({category: 'originalFeed'});
    const word = oracle.newGuestWord();
    at.scene?.page.write('客', word);
    await pass(2000 + 3000 * this.world.random());
    if (at.isAlive && !at.wasFull) oracle.guestWords.add(word);
    at.scene?.page.back();
    await pass(15_000, () => !at.scene || !at.isAlive);
    if (!at.isAlive) return;
    oracle.lookAtDrafts(at.run.drafts(), true);
    await answered(at.run.signOut(), 10_000);
    this.tell('has it again');
  };

  private async signIn() {
    const {at} = this;
    // the other user may still be signed in
    if (at.run.signedIn()) await answered(at.run.signOut(), 10_000);
    this.tell('signs in');
    at.signIns += 1;
    await answered(at.run.signIn(this.newSession()), 40_000);
  }

  private readonly end = async () => this.at.end();

  /** Goes to another window within a second, or to the other device within some seconds. */
  private readonly goOn = async () => {
    const {at, devices, world} = this;
    const [browser] = devices;
    const device = pick(world.random, devices);
    if (device === at.device) {
      if (device !== browser || !this.hasWindows) return;
      await pass(300 + 700 * world.random());
      const other = browser.windows.find(window => window !== at);
      if (other) this.at = other;
      else await this.start(browser);
      return this.tell('is where he goes on');
    }
    await pass(3000 + 4000 * world.random());
    await this.moveTo(device);
    if (device.windows.length) this.at = pick(world.random, device.windows);
    else await this.start(device);
    this.tell('is where he goes on');
  };

  private async start(device: Device) {
    this.at = device.windows[0] && device.name === 'P' ? device.windows[0] : device.open();
    this.tell('starts');
    await pass(500 + 3000 * this.world.random());
  }

  private readonly openDrafts = async () => {
    const {at} = this;
    at.shown = {};
    at.scene?.page.openDrafts();
    if (!(await pass(10_000, () => Boolean(at.shown.page))) || !at.isAlive) return;
    await this.pause();
    if (at.isAlive) await this.chooseDraft(at.shown.page?.props.listConfig?.onSwitchDraft);
  };

  private readonly atPage = often([
    [this.write, 7],
    [this.back, 4],
    [this.goOn, 4],
    [this.publish, 2],
    [this.end, 1],
    [this.addPicture, 1],
    [this.paste, 1],
    [this.changeTitle, 1],
    [this.empty, 1],
    [this.openDrafts, 1],
  ]);
  private readonly atHome = often([
    [this.openDraft, 5],
    [this.editArticle, 5],
    [this.deleteArticle, 1],
    [this.goOn, 4],
    [this.openNew, 2],
    [this.end, 1],
    [this.deleteDraft, 1],
    [this.signOut, 1],
    [this.lend, 1],
    [this.clearCache, 1],
  ]);

  /** Restarts both devices with a good connection and checks that everything the author wrote is there. */
  async lookAtEnd() {
    const {devices, oracle, world} = this;
    await pass(2000);
    for (const device of devices) for (const window of [...device.windows]) window.end();
    world.trouble = 0;
    for (const device of devices) {
      device.setOnline(true);
      device.setFull(false);
      await this.moveTo(device);
      this.at = device.open();
      await pass(3000);
      if (this.at.run.signedIn() !== oracle.writer) await this.signIn();
      await pass(120_000);
      await this.choose();
    }
    const lists = [];
    for (const device of devices) {
      await this.moveTo(device);
      const [{run}] = device.windows;
      await answered(run.askDrafts(), 10_000);
      await pass(5000);
      lists.push(run.drafts());
    }
    oracle.lookAtEnd(lists);
  }

  /** Resolves all conflicts. Of more than two versions, the next one shows after the first choice. */
  private async choose() {
    for (let times = 0; times < 4; times += 1) {
      const row = this.at.run.drafts().find(({hasRemoteDraft}) => hasRemoteDraft);
      if (!row) return;
      await this.pressDraft(row);
      await pass(2000);
      await this.back();
      this.at.end();
      this.at = this.at.device.open();
      await pass(120_000);
    }
  }

  private async moveTo(device: Device) {
    for (const other of this.devices) if (other !== device) await other.sleep();
    await device.wake();
  }
}
