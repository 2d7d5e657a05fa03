import type {Backend, BackendRequest} from '@/backend/backend';
import {draftOf} from '@/backend/writing/texts';
import type {RunningApp} from './application.fixture';
import type {Device, Window} from './device.fixture';

interface Word {
  /** The number of the text that the word was written into. */
  text: number;
  device?: Device;
  window?: Window;
  writtenAt: number;
  /** Set for a cover or a tag, of which only the last choice counts. */
  chosenAs?: 'cover' | 'tag';
  /** The word may be missing, because its author removed it or the app ended before the word was surely stored. */
  mayBeMissing?: boolean;
}

/** A text as a page or a list shows it. */
export interface ShownText {
  feedId?: string;
  title?: string;
  content?: string;
  cover?: string;
  tags?: string[];
  wordCount?: number;
}

type Words = Set<string>;
type Texts = Map<string, {article: Words; draft?: Words}>;

/** Milliseconds after which a written word must survive the end of the app. */
const UNTIL_STORED = 1500;
const WORD = /·\d{3}/g;

/**
 * Texts are numbered from here. The number is saved as the text's `wordCount`, so that even an empty text can be
 * identified.
 */
const FIRST_TEXT = 10_000;

export const wordsIn = (text = ''): string[] => [...new Set(text.match(WORD))];
export const wordsOf = ({title, content, cover, tags}: ShownText = {}) => wordsIn([title, content, cover, tags].join());

/** Records every word that was written, and reports the first one that is lost or in the wrong text. */
export class WritingChecker {
  fault?: string;
  readonly log: string[] = [];
  readonly words = new Map<string, Word>();
  private readonly startedAt = Date.now();
  private readonly names = new Map<string, string>();
  private atBackend: Texts = new Map();
  private lastText = FIRST_TEXT;
  /** The text's number for each feed at the backend. */
  private readonly textOfFeed = new Map<string, number>();
  /** The runs in which each text was opened. */
  private readonly openedIn = new Map<number, Set<Window>>();
  private guests = 0;
  /** Words that a guest has written on the author's devices and that must not be lost. */
  readonly guestWords = new Set<string>();

  constructor(
    private readonly backend: Backend,
    readonly writer: string,
  ) {}

  tell = (who: string, what: string) => {
    const seconds = ((Date.now() - this.startedAt) / 1000).toFixed(1).padStart(6);
    this.log.push(`${seconds} ${who.padEnd(2)} ${what}`);
  };

  private fail(what: string) {
    if (this.fault) return;
    this.fault = what;
    this.tell('', `!! ${what}`);
  }

  newText = () => (this.lastText += 1);

  private knownText(seen: ShownText): number | undefined {
    const {feedId = '', wordCount = 0} = seen;
    const [word] = wordsOf(seen);
    return this.words.get(word)?.text ?? (wordCount > FIRST_TEXT ? wordCount : this.textOfFeed.get(feedId));
  }

  /** The number of a shown text; an unknown text gets a new one. */
  textOf = (seen: ShownText): number => this.knownText(seen) ?? this.newText();

  opens = (window: Window, seen: ShownText): number => {
    const text = this.textOf(seen);
    this.openedIn.set(text, new Set(this.openedIn.get(text)).add(window));
    // a tag that was chosen on another device and never saved may be replaced by this device's
    const saved = this.savedWords();
    const isUnknown = ([word, each]: [string, Word]) =>
      each.text === text && each.chosenAs === 'tag' && each.device !== window.device && !saved.has(word);
    this.allowMissing([...this.words].filter(isUnknown).map(([word]) => word));
    return text;
  };

  /** Checks that a request saved a text to its own feed. */
  checkSavedFeed({path, body}: BackendRequest, answer: string) {
    if (!/wexaPostFeed(Draft)?$/.test(path)) return;
    const {feed} = JSON.parse(answer).result ?? {};
    const text = feed && this.knownText(JSON.parse(String(body)));
    if (!text) return;
    const held = this.textOfFeed.get(feed.objectId) ?? text;
    this.textOfFeed.set(feed.objectId, held);
    if (held !== text) this.fail(`${this.nameOf(feed.objectId)} was overwritten with another text`);
  }

  /** Checks that two conflicting versions belong to one text, and that more than one window has opened it. */
  checkConflict(here: ShownText, there: ShownText) {
    const [one, other] = [this.knownText(here), this.knownText(there)];
    if (one && other && one !== other) this.fail('The author must choose between two different texts');
    const [run, ...others] = this.openedIn.get(one ?? 0) ?? [];
    // a single window may also cause a conflict if its storage was full, or if its user has signed in again
    if (run && !others.length && !run.device.wasFull && run.signIns < 2)
      this.fail('The author must choose between versions of a text that only one window has opened');
  }

  newWord(text: number, window?: Window): string {
    const word = `·${100 + this.words.size}`;
    this.words.set(word, {text, window, device: window?.device, writtenAt: Date.now()});
    return word;
  }

  forbidMissing(word: string) {
    const {text, device, chosenAs} = this.words.get(word)!;
    const isOfTwo = [...this.words.values()].some(
      each => each.text === text && each.chosenAs === chosenAs && each.device !== device,
    );
    // tags chosen on two devices cause no conflict: the last save counts
    if (!(isOfTwo && chosenAs === 'tag'))
      Object.assign(this.words.get(word)!, {mayBeMissing: false, writtenAt: Date.now()});
  }

  newChoice(text: number, window: Window, chosenAs: 'cover' | 'tag'): string {
    this.allowMissingChoice(text, chosenAs);
    const word = this.newWord(text, window);
    this.words.get(word)!.chosenAs = chosenAs;
    return word;
  }

  allowMissingChoice(text: number | undefined, chosenAs: 'cover' | 'tag') {
    this.allowMissing(
      [...this.words].filter(([, each]) => each.text === text && each.chosenAs === chosenAs).map(([word]) => word),
    );
  }

  /** From now on these words may be missing. */
  allowMissing(words: Iterable<string>) {
    for (const word of words) Object.assign(this.words.get(word) ?? {}, {mayBeMissing: true});
  }

  /** After a draft is deleted its words may be missing, but not those in its article. */
  allowMissingDraft(seen: ShownText) {
    const text = this.knownText(seen);
    const {article, draft = []} = this.atBackend.get(seen.feedId ?? '') ?? {};
    this.allowMissing(
      [...this.words].filter(([word, each]) => each.text === text && !article?.has(word)).map(([word]) => word),
    );
    // the backend's draft may also have words from another device, which are deleted with it
    this.allowMissing([...draft].filter(word => !article?.has(word)));
  }

  /** Another user comments on an article. */
  comment(feedId: string) {
    const place = {parentId: feedId, parentType: 'feed', rootId: feedId, rootType: 'feed'} as const;
    this.backend.db.create('Comment', {...place, creator: 'guest', text: '好', abstract: '好', atUsers: []});
  }

  /**
   * After an article is deleted, its words and those of its draft may be missing. An article with comments is only
   * emptied (`isEmptied`), and its draft must stay complete.
   */
  allowMissingArticle(feedId: string, device: Device, isEmptied: boolean) {
    const {article = [], draft = new Set<string>()} = this.atBackend.get(feedId) ?? {};
    this.allowMissing([...article].filter(word => !isEmptied || !draft.has(word)));
    if (isEmptied) return;
    this.allowMissing(draft);
    const text = this.textOfFeed.get(feedId);
    this.allowMissing(
      [...this.words].filter(([, each]) => each.text === text && each.device === device).map(([word]) => word),
    );
  }

  /** "清理缓存" deletes texts that only this device has. */
  allowMissingUnsaved(device: Device) {
    const saved = this.savedWords();
    this.allowMissing(
      [...this.words].filter(([word, each]) => each.device === device && !saved.has(word)).map(([word]) => word),
    );
  }

  ended = (window: Window) => {
    // a device whose storage was full may have lost the last words, or the id of a saved draft, which is then saved
    // twice
    const isLost = (word: Word) =>
      (window.wasFull && word.device === window.device) ||
      (word.window === window && Date.now() - word.writtenAt < UNTIL_STORED);
    this.allowMissing([...this.words].filter(([, word]) => isLost(word)).map(([word]) => word));
  };

  newGuestWord = () => {
    this.guests += 1;
    return `客${100 + this.guests}`;
  };

  /** Checks that each user sees only his own drafts. */
  checkDraftList(rows: ReturnType<RunningApp['drafts']>, isGuest: boolean) {
    const shown = rows.map(({content}) => content).join();
    if (isGuest ? wordsIn(shown).length : shown.includes('客'))
      this.fail(`The list shows another user's drafts: ${shown}`);
  }

  /** Checks that no text was saved under another user's name, and that the guest's words aren't lost. */
  private checkGuestWords(devices: Device[]) {
    const {db} = this.backend;
    for (const {content = '', creator} of db.find('Article')) {
      const isOwn = creator === this.writer;
      if (isOwn ? content.includes('客') : wordsIn(content).length)
        this.fail(`${content} was saved under another user's name`);
    }
    const places = [
      ...db.find('Article').map(({content}) => content),
      ...devices.flatMap(({storage}) => [...storage.values()]),
    ];
    const all = places.join();
    const lost = [...this.guestWords].filter(word => !all.includes(word));
    if (lost.length) this.fail(`The guest's text ${lost.join()} is lost`);
  }

  private nameOf(feedId: string) {
    if (!this.names.has(feedId))
      this.names.set(feedId, `text ${'ABCDEFGHIJKLMNOPQRSTUVWXYZ'[this.names.size] ?? feedId}`);
    return this.names.get(feedId)!;
  }

  private mustExist = (word: string) => !this.words.get(word)?.mayBeMissing;

  /** The words in the article and the draft of each feed at the backend. */
  private readBackend(): Texts {
    const {db} = this.backend;
    return new Map(
      db.find('Feed', {creator: this.writer}).map(({objectId, article}) => {
        const draft = draftOf(db, objectId, this.writer);
        const words = new Set(wordsOf(db.get('Article', article)));
        return [objectId, {article: words, draft: draft && new Set(wordsOf(draft))}];
      }),
    );
  }

  private savedWords(texts = this.readBackend()): Words {
    return new Set([...texts.values()].flatMap(({article, draft}) => [...article, ...(draft ?? [])]));
  }

  /** Called after each request: checks that no text has lost a word, and that no word is in two texts. */
  look = () => {
    const before = this.atBackend;
    this.atBackend = this.readBackend();
    for (const [feedId, {article, draft}] of this.atBackend) {
      const told = `${[...article].join('') || '–'} | ${draft ? [...draft].join('') : '–'}`;
      const had = before.get(feedId);
      const was = had && `${[...had.article].join('') || '–'} | ${had.draft ? [...had.draft].join('') : '–'}`;
      if (told !== was) this.tell('', `   ${this.nameOf(feedId)}: article and draft are now ${told}`);
      // an article keeps its old tags until it is published again, so newer ones may be missing
      if (article.size) this.allowMissingChoice(this.textOfFeed.get(feedId), 'tag');
    }
    for (const [feedId, {article, draft}] of before) {
      const now = this.atBackend.get(feedId);
      const gone = [...article, ...(draft ?? [])].filter(
        word => !now?.article.has(word) && !now?.draft?.has(word) && this.mustExist(word),
      );
      if (gone.length) this.fail(`An older version without ${gone.join('')} has replaced ${this.nameOf(feedId)}`);
    }
    this.checkForDuplicates(
      [...this.atBackend].map(([feedId, {article, draft}]) => [feedId, [...article, ...(draft ?? [])]]),
    );
  };

  private checkForDuplicates(places: [feedId: string, words: string[]][]) {
    const found = new Map<string, string>();
    for (const [feedId, words] of places) {
      for (const word of words.filter(this.mustExist)) {
        const other = found.get(word) ?? feedId;
        found.set(word, other);
        if (other !== feedId) return this.fail(`${word} is in both ${this.nameOf(other)} and ${this.nameOf(feedId)}`);
      }
    }
  }

  private checkForLost(places: Words, where: string) {
    const lost = [...this.words.keys()].filter(word => this.mustExist(word) && !places.has(word));
    if (lost.length) this.fail(`${lost.join('')} is lost: ${where}`);
  }

  /** Called after each step: checks that every word is still on a device or at the backend. */
  checkEverywhere(devices: Device[]) {
    const places = this.savedWords(this.atBackend);
    for (const {storage, windows} of devices) {
      const shown = windows.map(({run, scene}) => JSON.stringify([scene?.page.text(), run.drafts()]));
      for (const word of wordsIn([...storage.values(), ...shown].join())) places.add(word);
    }
    this.checkForLost(places, 'neither a device nor the backend has it');
    this.checkGuestWords(devices);
  }

  /** Called at the end: checks the lists of drafts on both devices, and the backend. */
  checkAtEnd(lists: ReturnType<RunningApp['drafts']>[]) {
    const rows = lists.flat();
    // the cover of a text in conflict is uploaded only after the author has chosen, and can't be identified before
    const isWaiting = ({hasRemoteDraft, cover}: ShownText & {hasRemoteDraft?: boolean}) =>
      hasRemoteDraft && cover?.startsWith('picked:');
    for (const row of rows.filter(isWaiting)) this.allowMissingChoice(this.knownText(row), 'cover');
    const shown = rows.map((row): [string, string[]] => [
      row.feedId ?? '',
      [...wordsOf(row), ...wordsOf(row.remoteDraft)],
    ]);
    this.atBackend = this.readBackend();
    this.checkForLost(
      new Set([...this.savedWords(this.atBackend), ...shown.flatMap(([, words]) => words)]),
      'neither a list of drafts nor the backend has it',
    );
    const saved = [...this.atBackend].map(([feedId, {article, draft}]): [string, string[]] => [
      feedId,
      [...article, ...(draft ?? [])],
    ]);
    this.checkForDuplicates([...saved, ...shown]);
    const ghost = rows.find(({syncFlag, feedId = ''}) => syncFlag && !this.atBackend.get(feedId)?.draft);
    if (ghost) this.fail(`${this.nameOf(ghost.feedId!)} is listed as a saved draft, but the backend has none`);
  }
}
