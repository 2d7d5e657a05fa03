import type {Range} from 'quill';
import {deleteRange} from 'quill/modules/keyboard';
import Delta from 'quill-delta';
import type {Clipboard} from './Clipboard';
import {Quill} from './formats';
import {countWords, savedHtml} from './savedHtml';

const PICTURES = ['png', 'jpeg', 'gif', 'webp', 'bmp', 'tiff', 'heic', 'heif', 'avif', 'svg+xml'];

/** Milliseconds that WebKit may take to end a composition after the text has lost the focus. */
const UNTIL_ENDED = 100;

const moved = (place: number | undefined, change: Delta) =>
  place === undefined ? undefined : change.transformPosition(place);

/** Parses a text that the editor couldn't show, to count its words without loading its pictures. */
function withoutLoading(html = '') {
  const {body} = document.implementation.createHTMLDocument();
  body.innerHTML = html;
  return body;
}

/** The text of an article while it is written. */
export class Body {
  readonly quill: Quill;
  /**
   * The loaded HTML, until the user changes it. It is saved as it was, because the editor doesn't support all that a
   * text can contain.
   */
  private untouched?: string = '';
  /**
   * There are letters in composition, which the editor doesn't report yet. On phones a word is in composition until a
   * blank follows.
   */
  isComposed = false;
  /** The last position of the caret in the text, also while another field has the focus. */
  private caret?: number;
  /** The position of the next picture. */
  private mark?: number;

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
      this.mark = moved(this.mark, change);
      if (source !== 'user') return;
      this.untouched = undefined;
      on.edit();
    });
    const {selection, history} = this.quill;
    let start = selection.getRange()[0];
    this.quill.on('composition-start', () => {
      start = selection.getRange()[0];
    });
    // on Android the library lets the browser delete the selection that a word replaces, which fails across lines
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
      // otherwise the library sets the caret again a moment later, when the next letters may be there already
      selection.composing = false;
      // a caret noted during the composition already counts its letters, which the editor adds only now
      if (!start) return;
      this.caret = start.index + start.length;
      history.currentRange = start;
    });
    // WebKit itself deletes the selection before the composition starts. What the editor tidies up in between would
    // move the word, so the text is restored first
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
        // after a selected picture WebKit would compose in the next line, unless the selection is set anew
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
      if (!(event as InputEvent).isComposing) return;
      this.isComposed = true;
      on.edit();
    });
    place.addEventListener('compositionend', () => {
      clearTimeout(untilEnded);
      place.classList.remove('composing');
      this.isComposed = false;
      // also an edit if the composition was cancelled, because its letters are gone
      on.edit();
    });
    // WebKit sends no `compositionend` when the text loses the focus, and the editor would hold back all later input
    const end = () =>
      composition.isComposing && root.dispatchEvent(new CompositionEvent('compositionend', {bubbles: true}));
    root.addEventListener('blur', () => {
      clearTimeout(untilEnded);
      untilEnded = setTimeout(end, UNTIL_ENDED);
    });
    // when the keyboard opens, it may cover the caret; when it closes, the user may be reading elsewhere
    const page = place.parentElement!;
    let height = 0;
    new ResizeObserver(() => {
      if (page.clientHeight < height && this.quill.hasFocus()) this.quill.scrollSelectionIntoView();
      height = page.clientHeight;
    }).observe(page);
    place.addEventListener('paste', () => this.endWord(), true);
    // links can't be opened while the text is edited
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
      // otherwise typed letters would replace the text that couldn't be shown
      this.quill.disable();
      this.on.say('加载错误');
      throw error;
    } finally {
      this.untouched = html;
    }
    this.caret = undefined;
    this.mark = undefined;
  }

  get value() {
    const {root} = this.quill;
    const wordCount = countWords(this.quill.isEnabled() ? root : withoutLoading(this.untouched));
    if (this.untouched !== undefined && !this.isComposed) return {content: this.untouched, wordCount};
    return {content: wordCount || root.querySelector('img,video,audio,hr') ? savedHtml(root) : '', wordCount};
  }

  /**
   * Ends a composition before code changes the text: when the editor renders a line again, a word in composition would
   * be lost.
   */
  endWord() {
    const {composition, root, selection} = this.quill;
    if (!composition.isComposing) return;
    // tell the library first: from the browser's event it would end the word only after the change
    (composition as any).handleCompositionEnd();
    this.quill.update();
    root.blur();
    // some browsers lose the caret when the text loses the focus
    selection.focus();
  }

  /**
   * Like `endWord`, for tools: calls `act` when the composition has ended. WebKit ends it a moment after the text has
   * lost the focus, and inserts the word again.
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

  /** The next picture goes to the caret's current position, however long its upload takes. */
  markPlace() {
    this.endWord();
    this.mark = this.caret;
  }

  /** Inserts a picture or a film on a line of its own. */
  insert(kind: 'image' | 'video', address: string) {
    this.endWord();
    const end = this.quill.getLength() - 1;
    const place = Math.min(this.mark ?? this.caret ?? end, end);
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
