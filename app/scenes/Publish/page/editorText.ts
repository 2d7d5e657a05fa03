import {editorProps} from '@/app/cells/article/openDraft';
import {coverFromAddress} from '@/app/components/Input/RichTextInput/TextPictures';
import {formatHtml, unformatHtml} from '@/app/services/HtmlTextUtils';
import {withUploadedUrls} from '@/app/services/pickedPictures';
import type {PublishArticleProps, PublishPage} from './publishPage';

/** Title, content and cover. */
type Parts = readonly string[];

/** The parts as the editor holds them after it has loaded these props. */
function partsOf({defaultTitle = '', defaultContent, defaultCover}: PublishArticleProps): Parts {
  const {url, localPath} = coverFromAddress(defaultCover?.url);
  return [defaultTitle.trim(), unformatHtml(defaultContent), url || localPath];
}

function partsInEditor({publishEditor}: PublishPage): Parts {
  const {title, content, cover} = publishEditor?.publishValue ?? {};
  return [title?.trim() ?? '', content ?? '', cover?.url || cover?.localPath || ''];
}

/**
 * Converts a draft's text to the form that the editor returns: `formatHtml` changes image tags and drops some
 * characters.
 */
const asShown = (text: string) => unformatHtml(formatHtml(withUploadedUrls(text)));

/** A local picture and its uploaded copy count as the same. */
const isSame = (one: Parts, other: Parts) =>
  one.every((part, index) => part === other[index] || asShown(part) === asShown(other[index]));

/** The text in a page's editor, and how it differs from the text in the page's draft. */
export class EditorText {
  /** The editor's text at the last `noteChange`. Each change creates a new array. */
  shown: Parts;
  /** What this page last wrote into the draft. */
  private stored: Parts;

  constructor(private readonly page: PublishPage) {
    this.shown = partsOf(page.props);
    this.stored = this.shown;
  }

  /** Reads the editor; returns whether its text has changed since the last call. */
  noteChange(): boolean {
    const now = partsInEditor(this.page);
    if (now.every((part, index) => part === this.shown[index])) return false;
    this.shown = now;
    this.page.isTouched = true;
    return true;
  }

  noteStored() {
    this.stored = partsInEditor(this.page);
  }

  /** Whether the draft lacks something that the editor shows. */
  isUnstored = () => this.shown.some((part, index) => part !== this.stored[index]);

  isShown = (text: PublishArticleProps) => isSame(partsOf(text), this.shown);

  /** Whether the draft holds this page's text, not the text of another page or device. */
  isInDraft(): boolean {
    const inDraft = partsOf(editorProps(this.page.props.storedText(this.page.textId)));
    return isSame(inDraft, this.stored) || isSame(inDraft, this.shown);
  }
}
