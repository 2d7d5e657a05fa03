import type {Range} from 'quill';
import {deleteRange} from 'quill/modules/keyboard';
import Delta from 'quill-delta';
import type {Clipboard} from './Clipboard';
import {Quill} from './formats';
import {countWords, htmlToSave} from './htmlToSave';

const PICTURES = ['png', 'jpeg', 'gif', 'webp', 'bmp', 'tiff', 'heic', 'heif', 'avif', 'svg+xml'];

/** Milliseconds that WebKit may take to end a composition after the text has lost the focus. */
const UNTIL_ENDED = 100;

const moved = (place: number | undefined, change: Delta) =>
  place === undefined ? undefined : change.transformPosition(place);

/** Parses a text that the editor couldn't show, to count its words without loading its pictures. */
function parseWithoutLoading(html = '') {
  const {body} = document.implementation.createHTMLDocument();
  body.innerHTML = html;
  return body;
}

/** The text of an article while it is written. */
export class Body {
  readonly quill: Quill;
  /**
   * The loaded HTML, until the user edits it. An unedited text is saved unchanged, because the editor doesn't support
   * everything that a text can contain.
   */
  private uneditedHtml?: string = '';
  /**
   * The user is composing a word: the page shows its letters, but the editor's content lacks them until the composition
   * ends. Keyboards of phones compose every word until a space follows.
   */
  isComposed = false;
  /** The last position of the caret in the text, also while another field has the focus. */
  private caret?: number;
  /** The position for the next picture, see `markPlace`. */
  private picturePosition?: number;

  constructor(
    place: HTMLElement,
    private on: {edit(): void; say(text: string): void},
  ) {
    const missPicture = () => on.say('请用插入图片');
    this.quill = new Quill(place, {
      placeholder: '请输入正文',
      modules: {
        table: true,
        history: {userOnly: true},
        uploader: {mimetypes: PICTURES.map(type => `image/${type}`), handler: missPicture},
        // a typed number or sign at the start of a line must not begin a list
        keyboard: {bindings: {'list autofill': null}},
      },
    });
    (this.quill.clipboard as Clipboard).missPicture = missPicture;
    this.quill.on('selection-change', range => {
      if (range) this.caret = range.index + range.length;
    });
    this.quill.on('text-change', (change, _before, source) => {
      this.caret = moved(this.caret, change);
      this.picturePosition = moved(this.picturePosition, change);
      if (source !== 'user') return;
      this.uneditedHtml = undefined;
      on.edit();
    });
    const {selection, history} = this.quill;
    let start = selection.getRange()[0];
    this.quill.on('composition-start', () => {
      start = selection.getRange()[0];
    });
    // On Android, the library lets the browser delete the selection that a typed word replaces. Browsers fail at this
    // if the selection spans several lines.
    place.addEventListener('beforeinput', ({isComposing, data}) => {
      const {scroll} = this.quill;
      if (!isComposing || !data || !start?.length) return;
      if (scroll.line(start.index)[0] === scroll.line(start.index + start.length)[0]) return;
      scroll.batchEnd();
      deleteRange({range: start, quill: this.quill});
      this.quill.setSelection(start.index, 0, 'silent');
      scroll.batchStart();
      start = selection.getRange()[0];
    });
    this.quill.on('composition-before-end', () => {
      // otherwise the library would set the caret again a moment later, when the user may already have typed more
      // letters
      selection.composing = false;
      if (!start) return;
      // `caret` is already behind the composed letters, and `text-change` is about to move it by their length again:
      // set it back to where the composition started
      this.caret = start.index + start.length;
      history.currentRange = start;
    });
    // WebKit deletes the selection before a composition starts. The editor would then tidy up the lines and move the
    // word, so the deletion is undone here and repeated through the editor.
    let deleted: {text: Delta; range: Range} | undefined;
    place.addEventListener('beforeinput', ({inputType}) => {
      const range = inputType === 'deleteByComposition' && selection.getRange()[0];
      deleted = range ? {text: this.quill.getContents(), range} : undefined;
    });
    place.addEventListener(
      'compositionstart',
      () => {
        if (!deleted) return;
        const {text, range} = deleted;
        deleted = undefined;
        this.quill.updateContents(this.quill.getContents().diff(text), 'user');
        deleteRange({range, quill: this.quill});
        // if a picture was selected, WebKit would insert the word into the next line unless the selection is set again
        getSelection()!.removeAllRanges();
        this.quill.setSelection(range.index, 0, 'silent');
      },
      true,
    );
    const {root, composition} = this.quill;
    let untilEnded: ReturnType<typeof setTimeout>;
    place.addEventListener('compositionstart', () => {
      clearTimeout(untilEnded);
      place.classList.add('composing');
    });
    place.addEventListener('input', event => {
      const {isComposing, inputType} = event as InputEvent;
      // WebKit deletes the letters just before it inserts the word. The text in between must not be saved: if the page
      // is closing, no later text arrives.
      if (!isComposing || inputType === 'deleteCompositionText') return;
      this.isComposed = true;
      on.edit();
    });
    place.addEventListener('compositionend', () => {
      clearTimeout(untilEnded);
      place.classList.remove('composing');
      this.isComposed = false;
      // a cancelled composition is an edit, too, because its letters disappear
      on.edit();
    });
    // WebKit sends no `compositionend` when the text loses the focus. Without it, the editor would process no later
    // input.
    const end = () =>
      composition.isComposing && root.dispatchEvent(new CompositionEvent('compositionend', {bubbles: true}));
    root.addEventListener('blur', () => {
      clearTimeout(untilEnded);
      untilEnded = setTimeout(end, UNTIL_ENDED);
    });
    // scrolls to the caret when the keyboard opens, because it may cover the caret; not when it closes, because the
    // user may be reading elsewhere
    const page = place.parentElement!;
    let height = 0;
    new ResizeObserver(() => {
      if (page.clientHeight < height && this.quill.hasFocus()) this.quill.scrollSelectionIntoView();
      height = page.clientHeight;
    }).observe(page);
    place.addEventListener('paste', () => this.endWord(), true);
    // a tap on a link sets the caret, and must not open the link
    place.addEventListener('click', event => {
      if ((event.target as Element).closest('a')) event.preventDefault();
    });
  }

  load(html: string) {
    try {
      this.endWord();
      this.quill.setContents((this.quill.clipboard as Clipboard).read(html), 'silent');
      this.quill.history.clear();
      this.quill.enable();
    } catch (error) {
      // otherwise the letters that the user types would replace the stored text, which the editor couldn't show
      this.quill.disable();
      this.on.say('加载错误');
      throw error;
    } finally {
      this.uneditedHtml = html;
    }
    this.caret = undefined;
    this.picturePosition = undefined;
  }

  get value() {
    const {root} = this.quill;
    const wordCount = countWords(this.quill.isEnabled() ? root : parseWithoutLoading(this.uneditedHtml));
    if (this.uneditedHtml !== undefined && !this.isComposed) return {content: this.uneditedHtml, wordCount};
    return {content: wordCount || root.querySelector('img,video,audio,hr') ? htmlToSave(root) : '', wordCount};
  }

  /**
   * Ends a composition before code changes the text. Otherwise the editor would lose the word in composition when it
   * renders the line again.
   */
  endWord() {
    const {composition, root, selection} = this.quill;
    if (!composition.isComposing) return;
    // call the library directly: it would handle the browser's event only after the text has been changed
    (composition as any).handleCompositionEnd();
    this.quill.update();
    root.blur();
    // some browsers lose the caret when the text loses the focus
    selection.focus();
  }

  /**
   * Calls `act` after the composition has ended; for the buttons of the tool bar. Unlike `endWord`, this waits for
   * WebKit, which inserts the word again a moment after the text has lost the focus.
   */
  afterWord(act: () => void) {
    const {composition, root} = this.quill;
    if (!composition.isComposing) return act();
    const {anchorNode, anchorOffset, focusNode, focusOffset} = getSelection()!;
    root.addEventListener('compositionend', () => setTimeout(act), {once: true});
    root.blur();
    root.focus({preventScroll: true});
    getSelection()!.setBaseAndExtent(anchorNode!, anchorOffset, focusNode!, focusOffset);
  }

  /** Remembers the caret's position for the next picture, because the user may go on writing during the upload. */
  markPlace() {
    this.endWord();
    this.picturePosition = this.caret;
  }

  /** Inserts a picture or a film on a line of its own. */
  insert(kind: 'image' | 'video', address: string) {
    this.endWord();
    const end = this.quill.getLength() - 1;
    const place = Math.min(this.picturePosition ?? this.caret ?? end, end);
    const [line, offset] = this.quill.getLine(place);
    const formats = line?.formats() ?? {};
    const change = new Delta().retain(place);
    if (offset) change.insert('\n', formats);
    change.insert({[kind]: address});
    if (kind === 'image') change.insert('\n');
    // text behind a picture starts without the formats of the line
    if (line && offset >= line.length() - 1) {
      change.retain(1, Object.fromEntries(Object.keys(formats).map(name => [name, null])));
    }
    const isAtCaret = this.quill.getSelection()?.index === place;
    this.quill.updateContents(change, 'user');
    // the editor leaves the caret in front of the picture
    if (isAtCaret && this.caret !== undefined) this.quill.setSelection(this.caret, 0, 'silent');
  }
}
