import {osName} from '@/app/platform/os';
import {registerEditorPage, unregisterEditorPage} from '@/app/services/editorPages';
import {timeOf} from '@/packages/common/dateFormat';
import {comparableTargets} from '@/packages/content/model/feed/drafts';
import type {Draft, PicturePlace} from '@/packages/content/model/records/feed/Draft';
import type {EditorText} from './editorText';
import type {PublishPage} from './publishPage';
import {getSubmitValue, isInputEmpty} from './submitValue';

/** Connects a publish page with its text's draft in the store. */
export class PageDraft {
  /** `updatedAt` of the newest draft version that this page knows. */
  private seenAt?: number;
  /** The draft's tags and groups when this page last read or wrote them, as one string. */
  private storedTargets?: string;

  /** Receives responses about the text, see `textWorker.ts`. */
  private readonly receiver = {
    onAnswer: () => this.copyIds(),
    onPublished: (feedId: string) => {
      // changes that weren't in the published draft aren't in the article either, and still have to be saved
      this.page.isTouched = this.text.isUnstored();
      this.continueFromArticle(feedId);
    },
    insertPicture: (address: string, place: PicturePlace) =>
      this.page.withEditor(editor => editor.insertPicture(address, place)),
  };

  constructor(
    private readonly page: PublishPage,
    private readonly text: EditorText,
  ) {}

  /** The draft in the store; missing before the first change, and after the draft was deleted. */
  current = (): Draft | undefined => this.page.props.storedDraft(this.page.textId);

  /** Registers the page for responses about its text, and notes the version that the text is based on. */
  connect() {
    const {page} = this;
    registerEditorPage(page.textId, this.receiver);
    const draft = this.current();
    const {savedAt, publishedId, updatedAt = draft?.updatedAt} = page.props;
    this.seenAt = updatedAt;
    if (draft) this.storedTargets = comparableTargets(page.props.storedText(page.textId));
    const {feedId, articleId, isDraft} = page.state;
    if (savedAt || publishedId || !feedId) return;
    const version = draft ?? page.props.versionOf({feedId, articleId});
    page.baseVersion = {savedAt: isDraft ? version.savedAt : undefined, publishedId: version.publishedId};
  }

  disconnect = () => unregisterEditorPage(this.page.textId, this.receiver);

  /** Whether the page already knows this version of the draft, or a newer one. */
  isKnown({syncFlag, savedAt, updatedAt}: Draft): boolean {
    if (!syncFlag) return updatedAt === this.seenAt;
    const {baseVersion} = this.page;
    return savedAt === baseVersion.savedAt || timeOf(savedAt) <= timeOf(baseVersion.savedAt);
  }

  /** Sets `baseVersion` to the draft's version, unless the draft holds the text of another page or device. */
  private rebase({savedAt, publishedId, updatedAt}: Draft) {
    if (!this.text.isInDraft()) return;
    this.page.baseVersion = {savedAt, publishedId};
    this.seenAt = updatedAt;
  }

  private targets() {
    const {tags = [], ctrbTags = []} = {...this.page.props, ...this.page.chosen};
    return {tags, ctrbTags};
  }

  /** Copies tags and groups that were chosen on another device, unless the user has chosen others on this page. */
  private copyTargets({knownTargets = []}: Draft) {
    const {page, storedTargets} = this;
    const {tags, ctrbTags} = page.props.storedText(page.textId);
    const inDraft = comparableTargets({tags, ctrbTags});
    const isChosenHere = comparableTargets(this.targets()) !== storedTargets;
    // the tags and groups that another device has chosen become the only entry of `knownTargets`. Those of a refused
    // publish must not be copied: they are never the only entry
    const isReceived = inDraft !== storedTargets && knownTargets.length === 1 && knownTargets[0] === inDraft;
    if (page.state.operType !== 'create' || isChosenHere || !isReceived) return;
    page.chosen = {tags, ctrbTags};
    this.storedTargets = inDraft;
  }

  /** Copies the ids, the version, and the tags and groups that the backend has given the draft. */
  copyIds() {
    const draft = this.current();
    if (!draft) return;
    const {draftId: feedId, articleId, statusId, isLocalFeed} = draft;
    this.rebase(draft);
    this.copyTargets(draft);
    this.page.setState({isDraft: true, feedId, articleId, statusId, isLocalFeed});
  }

  /** The text is published: from now on the page edits the article. */
  continueFromArticle(feedId?: string) {
    const {page} = this;
    page.setState({operType: 'update', isDraft: false, feedId, articleId: undefined, statusId: undefined});
    page.baseVersion = page.props.versionOf({feedId});
  }

  /** Writes the editor's text into the draft. `isForPicture` creates a draft even if nothing was typed. */
  store(isForPicture: boolean) {
    const {page} = this;
    if (!isForPicture && (!page.isTouched || isInputEmpty(page))) return;
    const draft = this.current();
    const {savedAt, publishedId} = page.baseVersion;
    // another page may have fetched a newer version of this draft from the backend
    if (draft && (draft.savedAt !== savedAt || draft.publishedId !== publishedId)) this.rebase(draft);
    // another page of the same text may have replaced this one as the receiver of responses
    registerEditorPage(page.textId, this.receiver);
    if (draft) this.copyTargets(draft);
    page.props.storeText(this.value());
    this.text.noteStored();
    this.storedTargets = comparableTargets(this.targets());
    this.seenAt = this.current()?.updatedAt;
  }

  /** The draft's new value: the editor's text, with the page's ids, tags and groups. */
  private value() {
    const {page} = this;
    const {textId, writer, baseVersion} = page;
    const {operType, feedId, articleId, isLocalFeed, statusId, category, isDraft} = page.state;
    const {subCategory, isGlobal = false, privacy} = page.props;
    // without a draft, these ids are missing or belong to the published article
    const draftIds = isDraft ? {articleId, isLocalFeed, statusId} : {};
    const ids = {textId, writer, feedId: feedId || textId, ...draftIds};
    const chosen = {category: category as '', subCategory, isGlobal, privacy, ...this.targets()};
    const fixed = {platform: osName, feedType: 'article' as const, operType};
    return {...fixed, ...ids, ...chosen, ...getSubmitValue(page), baseVersion};
  }
}
