import type {Range} from 'quill';
import {deleteRange} from 'quill/modules/keyboard';
import Delta from 'quill-delta';
import type {Clipboard} from './Clipboard';
import {Quill} from './formats';
import {countWords, savedHtml} from './savedHtml';

// a browser names other files by other types, or none
const PICTURES = ['png', 'jpeg', 'gif', 'webp', 'bmp', 'tiff', 'heic', 'heif', 'avif', 'svg+xml'];

/** So long WebKit may take to end a word that the caret has left. */
const UNTIL_ENDED = 100;

const moved = (place: number | undefined, change: Delta) =>
  place === undefined ? undefined : change.transformPosition(place);

/** A text that the editor couldn't show. */
function withoutLoading(html = '') {
  const {body} = document.implementation.createHTMLDocument();
  body.innerHTML = html;
  return body;
}

/** The text of an article while it is written. */
export class Body {
  readonly quill: Quill;
  /** What was loaded, until somebody changes it: the editor doesn't know all that a text can hold. */
  private untouched?: string = '';
  /** Letters stand there that the editor holds back: until a blank follows, phones count a word as being composed. */
  isComposed = false;
  /** Where somebody wrote last, also while the caret is elsewhere. */
  private caret?: number;
  /** Where the next picture goes. */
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
        // a line that begins with a number or a sign stays as it was typed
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
    // on Android the library leaves it to the browser to delete what a word replaces, which fails over the end of a line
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
      // else the editor moves the caret once more a moment later, when the next letters may stand there
      selection.composing = false;
      // where it was seen meanwhile counts letters that the editor takes in only now
      if (!start) return;
      this.caret = start.index + start.length;
      history.currentRange = start;
    });
    // WebKit itself deletes what a word replaces, before the word begins: what the editor tidies up between would move it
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
      // a word that was given up leaves the text as it was
      on.edit();
    });
    // WebKit tells of no end when a word loses the focus, and the editor would hold back all that follows
    const end = () =>
      composition.isComposing && root.dispatchEvent(new CompositionEvent('compositionend', {bubbles: true}));
    root.addEventListener('blur', () => {
      clearTimeout(untilEnded);
      untilEnded = setTimeout(end, UNTIL_ENDED);
    });
    // the keyboard comes over the place that was tapped; whoever puts it away may be reading elsewhere
    const page = place.parentElement!;
    let height = 0;
    new ResizeObserver(() => {
      if (page.clientHeight < height && this.quill.hasFocus()) this.quill.scrollSelectionIntoView();
      height = page.clientHeight;
    }).observe(page);
    place.addEventListener('paste', () => this.endWord(), true);
    // a link is a part of the text here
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
      // what is typed where a text should show would take its place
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

  /** Whatever changes the text by itself comes after the word: a line that is made anew would take it along. */
  endWord() {
    const {composition, root, selection} = this.quill;
    if (!composition.isComposing) return;
    // the editor first: told by the browser it would end the word after the tool
    (composition as any).handleCompositionEnd();
    this.quill.update();
    root.blur();
    // some browsers forget the caret with it
    selection.focus();
  }

  /** The same for tools; WebKit ends the word only a moment after the caret has left it, and puts it in once more. */
  afterWord(act: () => void) {
    const {composition, root} = this.quill;
    if (!composition.isComposing) return act();
    const {anchorNode, anchorOffset, focusNode, focusOffset} = getSelection()!;
    root.addEventListener('compositionend', () => setTimeout(act), {once: true});
    root.blur();
    root.focus({preventScroll: true});
    getSelection()!.setBaseAndExtent(anchorNode!, anchorOffset, focusNode!, focusOffset);
  }

  /** The next picture goes to where the caret stands now, however long it takes. */
  markPlace() {
    this.endWord();
    this.mark = this.caret;
  }

  /** A picture or a film gets a line of its own. */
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
    // what is written behind it begins plainly
    if (line && offset >= line.length() - 1) {
      change.retain(1, Object.fromEntries(Object.keys(formats).map(name => [name, null])));
    }
    const isAtCaret = this.quill.getSelection()?.index === place;
    this.quill.updateContents(change, 'user');
    // the editor leaves it before the picture
    if (isAtCaret && this.caret !== undefined) this.quill.setSelection(this.caret, 0, 'silent');
  }
}
