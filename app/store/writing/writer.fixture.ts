import {type ShownText, type WritingChecker, wordsOf} from './checker.fixture';
import {Device, type Window, type World} from './device.fixture';
import {advanceClock, pickRandom} from './time.fixture';

type Action = () => Promise<unknown>;

/** Students often reuse titles, so several texts share one. */
const TITLES = ['周记', '周记', '日记'];

const summary = ({title = '', content}: ShownText = {}) => `${title}${wordsOf({content}).join('')}`;

/** Contains each action as often as its weight says, for a random choice. */
export const repeatByWeight = (actions: [Action, number][]): Action[] =>
  actions.flatMap(([action, weight]) => Array(weight).fill(action));

/** Waits for `work` for at most `ms`; returns whether it has ended. */
export async function endsWithin(work: Promise<unknown>, ms: number): Promise<boolean> {
  let isDone = false;
  const end = () => {
    isDone = true;
  };
  work.then(end, end);
  return advanceClock(ms, () => isDone);
}

/** An author with a browser and a phone, who uses one window at a time. */
export class Writer {
  readonly devices: Device[];
  private current: Window;

  constructor(
    private readonly world: World,
    private readonly checker: WritingChecker,
    private readonly newSession: (isGuest?: boolean) => string,
    /** Whether he opens several browser windows. */
    private readonly hasWindows: boolean,
  ) {
    this.devices = [new Device('B', world, 90_000), new Device('P', world, -90_000)];
    const [browser, phone] = this.devices;
    phone.isAsleep = true;
    this.current = browser.open();
  }

  private chance = (share: number) => this.world.random() < share;
  private tell = (what: string) => this.world.tell(this.current.name, what);

  /** A pause of random length between two actions. */
  private pause = () =>
    advanceClock(pickRandom(this.world.random, [100, 700, 1600, 2500, 6000, 25_000]) * (0.5 + this.world.random()));

  async begin() {
    await advanceClock(2000);
    await this.signIn();
  }

  async step() {
    const {current, world} = this;
    if (!current.isAlive) {
      await advanceClock(1000 + 4000 * world.random());
      return this.start(current.device);
    }
    if (current.run.signedIn() !== this.checker.writer) return this.signIn();
    if (this.chance(0.06)) current.writesLeft = 1 + Math.floor(8 * world.random());
    if (this.chance(0.06)) setTimeout(() => current.end(), 5000 * world.random());
    if (this.chance(current.device.isFull ? 0.2 : 0.02)) current.device.setFull(!current.device.isFull);
    if (this.chance(current.device.isOnline ? 0.05 : 0.3)) current.device.setOnline(!current.device.isOnline);
    await pickRandom(world.random, current.scene ? this.atPage : this.atHome)();
    await this.pause();
  }

  private readonly write = async () => {
    const {current, checker, world} = this;
    for (let words = 1 + Math.floor(3 * world.random()); words > 0 && current.isAlive && current.scene; words -= 1) {
      const {page, text} = current.scene;
      const {title, content} = page.text();
      const [old] = this.chance(0.15) ? wordsOf({content}) : [];
      if (old) {
        checker.allowMissing([old]);
        page.write(title, content.replace(old, ''));
      } else page.write(title || this.newTitle(), content + checker.newWord(text, current));
      this.tell(`writes ${summary(page.text())}`);
      await advanceClock(100 + 1200 * world.random());
    }
  };

  /** Some titles are words that `checker` looks for. */
  private newTitle(): string {
    const {current, checker, world} = this;
    return this.chance(0.2) ? checker.newWord(current.scene!.text, current) : pickRandom(world.random, TITLES);
  }

  private readonly changeTitle = async () => {
    const {page} = this.current.scene!;
    const {title, content} = page.text();
    this.checker.allowMissing(wordsOf({title}));
    page.write(this.newTitle(), content);
    this.tell(`changes the title: ${summary(page.text())}`);
  };

  private readonly back = async () => {
    const {scene} = this.current;
    this.tell('goes back');
    scene?.page.back();
    await advanceClock(15_000, () => this.current.scene !== scene || !this.current.isAlive);
  };

  private readonly publish = async () => {
    const {current, checker} = this;
    const {page, text} = current.scene!;
    if (!wordsOf({content: page.text().content}).length) return;
    current.shown = {};
    page.publish();
    if (!(await advanceClock(8000, () => current.shown.page?.key === 'TAG_MANAGER')) || !current.isAlive) return;
    await advanceClock(300 + 1500 * this.world.random());
    if (!current.isAlive) return;
    let hasEnded = false;
    const {tags: chosen = [], operType, handlePublish} = current.shown.page!.props;
    const isNew = !chosen.length && operType === 'create';
    const tags = isNew ? [checker.newChoice(text, current, 'tag')] : chosen;
    if (isNew) checker.allowMissing(tags);
    const callback = () => {
      hasEnded = true;
      // the tag must be kept even if the publish has failed
      if (isNew && current.isAlive) checker.forbidMissing(tags[0]);
    };
    const privacy = this.chance(0.3);
    this.tell(privacy ? 'publishes privately' : 'publishes');
    page.choose(tags);
    handlePublish({privacy, tags, ctrbTags: [], callback});
    await advanceClock(this.chance(0.15) ? 4000 * this.world.random() : 120_000, () => hasEnded || !current.isAlive);
    // another device has changed the text: the author may choose a version now or later
    const row =
      current.isAlive && current.run.drafts().find(each => each.hasRemoteDraft && checker.textOf(each) === text);
    if (hasEnded && current.shown.dialog && row && this.chance(0.8)) {
      hasEnded = false;
      if (this.chooseVersion(row)) await advanceClock(120_000, () => hasEnded || !current.isAlive);
      else return;
    }
    if (!hasEnded) current.end();
  };

  private readonly addPicture = async () => {
    const {current, checker} = this;
    const {page, text} = current.scene!;
    // a cover without a title or text isn't saved
    const isCover = this.chance(0.6) && Boolean(page.text().title);
    this.tell(isCover ? 'chooses a cover' : 'adds a picture');
    if (isCover) checker.allowMissingChoice(text, 'cover');
    // a full device can't store the cover, which may therefore be lost when the app ends
    current.namePicture =
      isCover && !current.device.isFull ? () => checker.newChoice(text, current, 'cover') : undefined;
    // the album covers the page, so nothing else happens meanwhile
    await endsWithin(page.addPicture(isCover), 4000);
  };

  /** Pastes a picture, or special characters that some programs insert. */
  private readonly paste = async () => {
    const {run, scene} = this.current;
    const {title, content} = scene!.page.text();
    const pasted = pickRandom(this.world.random, [run.copiedPicture('https://files.test/a.png'), '\u2028', '\v']);
    this.tell('pastes from an article');
    scene!.page.write(title, content + pasted);
  };

  private readonly empty = async () => {
    const {page, text} = this.current.scene!;
    this.tell('empties the text');
    this.checker.allowMissing(wordsOf(page.text()));
    this.checker.allowMissingChoice(text, 'cover');
    page.write('', '');
  };

  private readonly openDraft = async () => {
    const {run} = this.current;
    await endsWithin(run.askDrafts(), pickRandom(this.world.random, [300, 8000]));
    await this.chooseDraft();
  };

  private async chooseDraft(onSwitchDraft?: (draft: object) => void) {
    const rows = this.current.isAlive ? this.current.run.drafts() : [];
    if (rows.length) await this.pressDraft(pickRandom(this.world.random, rows), onSwitchDraft);
  }

  private async pressDraft(row: ReturnType<Window['run']['drafts']>[number], onSwitchDraft?: (draft: object) => void) {
    const {current} = this;
    const {scene} = current;
    this.tell(`opens the draft ${summary(row)}`);
    current.shown = {};
    current.run.pressDraft(row, false, onSwitchDraft);
    if (!row.hasRemoteDraft) return;
    // the app first fetches the backend's version again
    await advanceClock(10_000, () => Boolean(current.shown.dialog) || current.scene !== scene || !current.isAlive);
    const now = current.isAlive && current.run.drafts().find(each => each.draftId === row.draftId);
    if (now && current.shown.dialog) this.chooseVersion(now);
  }

  /** Chooses a version at random; returns whether it is this device's. */
  private chooseVersion(row: ReturnType<Window['run']['drafts']>[number]): boolean {
    const {current, checker} = this;
    const {dialog} = current.shown;
    const there = row.remoteDraft ?? {};
    checker.checkConflict(row, there);
    const isHere = this.chance(0.5);
    this.tell(`chooses ${isHere ? 'this device' : 'the backend'}'s version; the backend has ${summary(there)}`);
    const [kept, left] = isHere ? [row, there] : [there, row];
    checker.allowMissing(wordsOf(left).filter(word => !wordsOf(kept).includes(word)));
    // a cover that isn't uploaded yet can't be identified
    checker.allowMissingChoice(checker.textOf(row), 'cover');
    (isHere ? dialog?.onConfirm : dialog?.onCancel)?.();
    return isHere;
  }

  private readonly openNew = async () => {
    this.tell('begins a text');
    this.current.write({category: 'originalFeed'});
    const {page} = this.current.scene!;
    page.write(this.newTitle(), '');
    this.tell(`writes ${summary(page.text())}`);
    if (this.chance(0.4)) await this.write();
  };

  private readonly editArticle = async () => {
    const {current, world} = this;
    const articles = world.backend.db.find('Feed').filter(({article, active}) => article && active === 1);
    if (!articles.length) return;
    const {objectId, article} = pickRandom(world.random, articles);
    this.tell(`opens the article ${summary(world.backend.db.get('Article', article))}`);
    await endsWithin(current.run.askArticle(objectId), pickRandom(world.random, [300, 10_000]));
    // an earlier tap may have opened an editor by now
    if (!current.isAlive || this.current.scene) return;
    current.run.editArticle(objectId);
    await advanceClock(8000, () => Boolean(current.scene) || !current.isAlive);
    if (current.scene) this.tell(`edits ${summary(current.scene.page.text())}`);
  };

  private readonly deleteArticle = async () => {
    const {current, checker, world} = this;
    const {db} = world.backend;
    const articles = db.find('Feed').filter(({article, active}) => article && active === 1);
    if (!articles.length) return;
    const {objectId, article} = pickRandom(world.random, articles);
    const hasComments = this.chance(0.5);
    if (hasComments) checker.comment(objectId);
    this.tell(`${hasComments ? 'empties' : 'deletes'} the article ${summary(db.get('Article', article))}`);
    checker.allowMissingArticle(objectId, current.device, hasComments);
    await endsWithin(current.run.deleteArticle(objectId, hasComments), 15_000);
  };

  private readonly deleteDraft = async () => {
    const {current, checker, world} = this;
    const rows = current.run.drafts();
    if (!rows.length) return;
    const row = pickRandom(world.random, rows);
    current.shown = {};
    current.run.pressDraft(row, true);
    this.tell(`deletes the draft ${summary(row)}`);
    checker.allowMissingDraft(row);
    current.shown.dialog?.onConfirm?.();
    await advanceClock(10_000 * world.random());
  };

  private readonly signOut = async () => {
    this.tell('signs out');
    if (this.current.wasFull) this.checker.allowMissingUnsaved(this.current.device);
    await endsWithin(this.current.run.signOut(), 10_000);
  };

  private readonly clearCache = async () => {
    if (this.chance(0.7)) return;
    this.tell('clears the cache');
    this.checker.allowMissingUnsaved(this.current.device);
    await endsWithin(this.current.run.clearCache(), 10_000);
  };

  /** Another user signs in on the device, writes a text and signs out. */
  private readonly lendToGuest = async () => {
    const {current, checker} = this;
    await this.signOut();
    this.tell('lends the device to a guest');
    await endsWithin(current.run.signIn(this.newSession(true)), 40_000);
    if (!current.isAlive || !current.run.signedIn()) return;
    checker.checkDraftList(current.run.drafts(), true);
    current.write({category: 'originalFeed'});
    const word = checker.newGuestWord();
    current.scene?.page.write('客', word);
    await advanceClock(2000 + 3000 * this.world.random());
    if (current.isAlive && !current.wasFull) checker.guestWords.add(word);
    current.scene?.page.back();
    await advanceClock(15_000, () => !current.scene || !current.isAlive);
    if (!current.isAlive) return;
    checker.checkDraftList(current.run.drafts(), true);
    await endsWithin(current.run.signOut(), 10_000);
    this.tell('has the device back');
  };

  private async signIn() {
    const {current} = this;
    // the guest may still be signed in
    if (current.run.signedIn()) await endsWithin(current.run.signOut(), 10_000);
    this.tell('signs in');
    current.signIns += 1;
    await endsWithin(current.run.signIn(this.newSession()), 40_000);
  }

  private readonly endRun = async () => this.current.end();

  /** Goes to another window within a second, or to the other device within some seconds. */
  private readonly switchWindow = async () => {
    const {current, devices, world} = this;
    const [browser] = devices;
    const device = pickRandom(world.random, devices);
    if (device === current.device) {
      if (device !== browser || !this.hasWindows) return;
      await advanceClock(300 + 700 * world.random());
      const other = browser.windows.find(window => window !== current);
      if (other) this.current = other;
      else await this.start(browser);
      return this.tell('is in use now');
    }
    await advanceClock(3000 + 4000 * world.random());
    await this.switchDevice(device);
    if (device.windows.length) this.current = pickRandom(world.random, device.windows);
    else await this.start(device);
    this.tell('is in use now');
  };

  private async start(device: Device) {
    this.current = device.windows[0] && device.name === 'P' ? device.windows[0] : device.open();
    this.tell('starts');
    await advanceClock(500 + 3000 * this.world.random());
  }

  private readonly openDrafts = async () => {
    const {current} = this;
    current.shown = {};
    current.scene?.page.openDrafts();
    if (!(await advanceClock(10_000, () => Boolean(current.shown.page))) || !current.isAlive) return;
    await this.pause();
    if (current.isAlive) await this.chooseDraft(current.shown.page?.props.listConfig?.onSwitchDraft);
  };

  private readonly atPage = repeatByWeight([
    [this.write, 7],
    [this.back, 4],
    [this.switchWindow, 4],
    [this.publish, 2],
    [this.endRun, 1],
    [this.addPicture, 1],
    [this.paste, 1],
    [this.changeTitle, 1],
    [this.empty, 1],
    [this.openDrafts, 1],
  ]);
  private readonly atHome = repeatByWeight([
    [this.openDraft, 5],
    [this.editArticle, 5],
    [this.deleteArticle, 1],
    [this.switchWindow, 4],
    [this.openNew, 2],
    [this.endRun, 1],
    [this.deleteDraft, 1],
    [this.signOut, 1],
    [this.lendToGuest, 1],
    [this.clearCache, 1],
  ]);

  /** Restarts both devices with a good connection and checks that everything the author wrote is there. */
  async checkAtEnd() {
    const {devices, checker, world} = this;
    await advanceClock(2000);
    for (const device of devices) for (const window of [...device.windows]) window.end();
    world.trouble = 0;
    for (const device of devices) {
      device.setOnline(true);
      device.setFull(false);
      await this.switchDevice(device);
      this.current = device.open();
      await advanceClock(3000);
      if (this.current.run.signedIn() !== checker.writer) await this.signIn();
      await advanceClock(120_000);
      await this.resolveConflicts();
    }
    const lists = [];
    for (const device of devices) {
      await this.switchDevice(device);
      const [{run}] = device.windows;
      await endsWithin(run.askDrafts(), 10_000);
      await advanceClock(5000);
      lists.push(run.drafts());
    }
    checker.checkAtEnd(lists);
  }

  /** Resolves all conflicts. If a text has more than two versions, the next conflict shows after the first choice. */
  private async resolveConflicts() {
    for (let times = 0; times < 4; times += 1) {
      const row = this.current.run.drafts().find(({hasRemoteDraft}) => hasRemoteDraft);
      if (!row) return;
      await this.pressDraft(row);
      await advanceClock(2000);
      await this.back();
      this.current.end();
      this.current = this.current.device.open();
      await advanceClock(120_000);
    }
  }

  private async switchDevice(device: Device) {
    for (const other of this.devices) if (other !== device) await other.sleep();
    await device.wake();
  }
}
