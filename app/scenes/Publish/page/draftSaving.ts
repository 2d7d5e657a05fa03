import {AppState} from 'react-native';
import {writingProps} from '@/app/cells/article/openDraft';
import {coverAt} from '@/app/components/Input/RichTextInput/TextPictures';
import {showToast} from '@/app/components/overlays/Toast';
import {osName} from '@/app/platform/os';
import {popIfShowing} from '@/app/router';
import {getPersistence} from '@/app/services/currentStore';
import {registerEditorPage, unregisterEditorPage} from '@/app/services/editorPages';
import {formatHtml, unformatHtml} from '@/app/services/HtmlTextUtils';
import {withUploadedUrls} from '@/app/services/pickedPictures';
import {timeOf} from '@/packages/common/dateFormat';
import {withTimeout} from '@/packages/common/withTimeout';
import type {Draft, PicturePlace} from '@/packages/content/model/records/feed/Draft';
import {latestValue} from './latestValue';
import {DraftStatus, type PublishArticleProps, type PublishPage} from './publishPage';
import {getSubmitValue, isInputEmpty} from './submitValue';

/** Milliseconds between the last key press and the save to the backend. */
const PAUSE = 1500;
/** Milliseconds until typed text is in the store. With the editor's own delay it takes less than a second. */
const UNTIL_KEPT = 600;

const TITLES: Record<number, string> = {
  [DraftStatus.SAVING]: '正在保存中...',
  [DraftStatus.SAVED]: '保存成功',
  [DraftStatus.FAILED]: '保存失败',
  [DraftStatus.TYPING]: '输入中...',
};

/** Title, content and cover as the editor holds them after it has loaded these props. */
function shownOf({defaultTitle = '', defaultContent, defaultCover}: PublishArticleProps): string[] {
  const {url, localPath} = coverAt(defaultCover?.url);
  return [defaultTitle.trim(), unformatHtml(defaultContent), url || localPath];
}

function writtenOn({publishEditor}: PublishPage): string[] {
  const {title, content, cover} = publishEditor?.publishValue ?? {};
  return [title?.trim() ?? '', content ?? '', cover?.url || cover?.localPath || ''];
}

/** The editor's form of a draft's text: `formatHtml` changes image tags and drops some characters. */
const asShown = (text: string) => unformatHtml(formatHtml(withUploadedUrls(text)));

/** A local picture and its uploaded copy count as the same. */
const isSame = (one: string[], other: string[]) =>
  one.every((part, index) => part === other[index] || asShown(part) === asShown(other[index]));

/** Passes typed text on to the store and the backend: see `textWorker.ts`. */
export function draftSaving(page: PublishPage) {
  let timer: ReturnType<typeof setTimeout> | undefined;
  let keepTimer: ReturnType<typeof setTimeout> | undefined;
  /** True while the camera or album is open, and for `PAUSE` afterwards, until the editor has the picture. */
  let isPicking = false;
  let pickTimer: ReturnType<typeof setTimeout> | undefined;
  /** `updatedAt` of the newest draft version that this page knows. */
  let seenAt: number | undefined;
  const {textId, writer} = page;
  let shownText = shownOf(page.props);
  /** What this page last wrote into the draft. */
  let lastStored = shownText;

  /** Whether the editor shows this text. */
  const isShown = (text: PublishArticleProps) => isSame(shownOf(text), shownText);

  /** Reads the editor; returns whether its text has changed since the last call. */
  function noteChange(): boolean {
    const now = writtenOn(page);
    if (now.every((text, index) => text === shownText[index])) return false;
    shownText = now;
    page.isTouched = true;
    return true;
  }

  /** Makes the draft's current version the one that this page's text is based on. */
  function rebase({savedAt, publishedId, updatedAt}: Draft) {
    const held = shownOf(writingProps(page.props.storedText(textId)));
    // the draft holds another device's text, which this page's text isn't based on
    if (!isSame(held, lastStored) && !isSame(held, shownText)) return;
    page.baseVersion = {savedAt, publishedId};
    seenAt = updatedAt;
  }

  /** Copies the ids and the version that the backend has given the draft. */
  function copyDraftIds() {
    const draft = page.props.storedDraft(textId);
    if (!draft) return;
    const {draftId: feedId, articleId, statusId, isLocalFeed} = draft;
    rebase(draft);
    page.setState({isDraft: true, feedId, articleId, statusId, isLocalFeed});
  }

  /** The text is published: from now on this page edits the article. */
  function continueFromArticle(feedId?: string) {
    page.setState({operType: 'update', isDraft: false, feedId, articleId: undefined, statusId: undefined});
    page.baseVersion = page.props.versionOf({feedId});
  }

  const open = {
    onAnswer: copyDraftIds,
    onPublished(feedId: string) {
      // only text that isn't in the article yet needs a draft
      page.isTouched = shownText.some((text, index) => text !== lastStored[index]);
      continueFromArticle(feedId);
    },
    takePicture: (address: string, place: PicturePlace) =>
      page.withEditor(editor => editor.takePicture(address, place)),
  };

  /** Shows the text that another device or page has saved, unless the user has typed here meanwhile. */
  function showNewest() {
    if (!page.mounted || page.isSubmitting || page.isLeaving || timer || isPicking) return;
    // an editor that is still loading is empty, which isn't a change
    if (!isInputEmpty(page) && noteChange()) return;
    const draft = page.props.storedDraft(textId);
    // the draft was deleted: only further typing creates a new one
    if (!draft) return endDraft();
    const {syncFlag, savedAt, updatedAt} = draft;
    const {baseVersion} = page;
    const isOlder = savedAt === baseVersion.savedAt || timeOf(savedAt) <= timeOf(baseVersion.savedAt);
    const isKnown = syncFlag ? isOlder : updatedAt === seenAt;
    if (isKnown) return;
    const newest = writingProps(page.props.storedText(textId));
    if (isShown(newest)) {
      // another device may have changed the text's tags and groups
      if (page.state.operType === 'create') page.chosen = {tags: newest.tags, ctrbTags: newest.ctrbTags};
      return copyDraftIds();
    }
    endDraft();
    page.props.onSwitchDraft(newest);
  }

  /** Prevents `showNewest` from replacing the text while a picture is picked for it. */
  function setPicking(isOpen: boolean) {
    clearTimeout(pickTimer);
    isPicking = true;
    if (isOpen) return;
    pickTimer = setTimeout(() => {
      isPicking = false;
      showNewest();
    }, PAUSE);
  }

  function stopTimers() {
    clearTimeout(timer);
    clearTimeout(keepTimer);
    timer = undefined;
    keepTimer = undefined;
  }

  /** Writes the editor's text into the draft now. `isForPicture` creates a draft even if nothing was typed. */
  function storeNow(isForPicture = false) {
    clearTimeout(keepTimer);
    keepTimer = undefined;
    if (!isForPicture && (!page.isTouched || isInputEmpty(page))) return;
    const draft = page.props.storedDraft(textId);
    // another page may have fetched the drafts and updated this draft
    if (draft && (draft.savedAt !== page.baseVersion.savedAt || draft.publishedId !== page.baseVersion.publishedId))
      rebase(draft);
    const {operType, feedId, articleId, isLocalFeed, statusId, category} = page.state;
    const {tags = [], ctrbTags = [], subCategory, isGlobal = false, privacy} = {...page.props, ...page.chosen};
    // before there is a draft, these ids are the article's or missing
    const known = page.state.isDraft ? {articleId, isLocalFeed, statusId} : {};
    const ids = {textId, writer, feedId: feedId || textId, ...known};
    const chosen = {category: category as '', subCategory, isGlobal, privacy, tags, ctrbTags};
    const fixed = {platform: osName, feedType: 'article' as const, operType};
    const text = {...fixed, ...ids, ...chosen, ...getSubmitValue(page), baseVersion: page.baseVersion};
    // another page of the same text may have replaced this one as the receiver of responses
    registerEditorPage(textId, open);
    page.props.storeText(text);
    lastStored = writtenOn(page);
    seenAt = page.props.storedDraft(textId)?.updatedAt;
  }

  function onInputEditing(payload = '') {
    // an upload may end after the page has closed
    if (!page.mounted || isAnswer(page, payload) || !noteChange()) return;
    clearTimeout(timer);
    if (isInputEmpty(page)) {
      stopTimers();
      page.props.emptyText(textId);
      return page.setState({draftStatus: DraftStatus.IDLE});
    }
    if (page.state.draftStatus !== DraftStatus.TYPING) page.setState({draftStatus: DraftStatus.TYPING});
    timer = setTimeout(interval, PAUSE);
    // phones stop all timers in the background, and the editor's last change can arrive after that
    if (AppState.currentState === 'background') storeNow();
    else keepTimer ??= setTimeout(storeNow, UNTIL_KEPT);
  }

  function interval() {
    clearTimeout(timer);
    timer = undefined;
    if (isInputEmpty(page)) page.setState({draftStatus: DraftStatus.IDLE});
    else doSaveDraft();
  }

  const mayBeSaved = () => page.mounted && !page.isSubmitting && !isInputEmpty(page);

  async function doSaveDraft(leave = false): Promise<boolean> {
    if (leave) return leaveWithDraft();
    if (!mayBeSaved()) return false;
    storeNow();
    const sent = shownText;
    page.setState({draftStatus: DraftStatus.SAVING});
    const isSaved = await page.props.saveText(textId);
    copyDraftIds();
    const isStill = !page.isSubmitting && sent === shownText;
    if (isStill) page.setState({draftStatus: isSaved ? DraftStatus.SAVED : DraftStatus.FAILED});
    return isSaved;
  }

  async function leaveWithDraft() {
    if (!mayBeSaved() || page.isLeaving) return false;
    page.isLeaving = true;
    const wasDraft = page.state.isDraft;
    await latestValue(page);
    noteChange();
    stopTimers();
    // an unchanged text must not overwrite what another device has saved
    const isSaved = page.isTouched ? false : (page.props.storedDraft(textId)?.syncFlag ?? true);
    if (!isSaved) {
      // other devices can only load uploaded pictures
      const uploads = Promise.resolve(page.publishEditor?.uploadPictures());
      const [wasSaved] = await Promise.all([withTimeout(doSaveDraft()), withTimeout(uploads)]);
      if (page.mounted && !page.isSubmitting) await tellEnd(wasSaved, wasDraft);
    }
    page.isLeaving = false;
    if (page.mounted && !page.isSubmitting) popIfShowing(page.sceneId);
    return true;
  }

  async function tellEnd(wasSaved = false, wasDraft = false) {
    if (wasSaved) return wasDraft && showToast({text: '草稿保存成功', type: 'success'});
    // neither the backend nor the device could store the text: warn the user, who can still copy it or free space
    if (!(await withTimeout(getPersistence().saveDrafts()))) showToast({text: '保存失败'});
  }

  /** Saves changes before the list of drafts opens. */
  async function saveFirst() {
    await latestValue(page);
    if (noteChange() || timer) await withTimeout(doSaveDraft());
  }

  const getDraftStatusText = () => (page.state.isConnected && TITLES[page.state.draftStatus ?? 0]) || '';

  /** Registers the page for responses about its text, and notes the version that the text is based on. */
  function begin() {
    registerEditorPage(textId, open);
    const {savedAt, publishedId, updatedAt = page.props.storedDraft(textId)?.updatedAt} = page.props;
    seenAt = updatedAt;
    const {feedId, articleId, isDraft} = page.state;
    if (savedAt || publishedId || !feedId) return;
    const held = page.props.storedDraft(textId);
    const {savedAt: saved, publishedId: published} = held ?? page.props.versionOf({feedId, articleId});
    page.baseVersion = {savedAt: isDraft ? saved : undefined, publishedId: published};
  }

  /** Saves the last changes when the page closes. */
  async function end(): Promise<void> {
    storeNow();
    stopTimers();
    if (page.isTouched) await page.props.saveText(textId);
    unregisterEditorPage(textId, open);
  }

  /** Stops saving: the text was published or deleted, or another one takes its place. */
  function endDraft() {
    stopTimers();
    page.isTouched = false;
  }

  /** Resumes saving after a failed publish. */
  function resume() {
    if (page.isTouched) timer ??= setTimeout(interval, PAUSE);
  }

  return {
    onInputEditing,
    interval,
    doSaveDraft,
    getDraftStatusText,
    storeNow,
    noteChange,
    isShown,
    saveFirst,
    copyDraftIds,
    continueFromArticle,
    showNewest,
    setPicking,
    begin,
    end,
    endDraft,
    resume,
    stopTimers,
  };
}

/** Whether the editor's message only responds to a request for its value and reports no change. */
function isAnswer({publishEditor}: PublishPage, payload: string): boolean {
  if (!payload.startsWith('{')) return false;
  try {
    const {title, wordCount} = JSON.parse(payload);
    const value = publishEditor?.publishValue;
    return title?.trim() === value?.title.trim() && Number(wordCount) === Number(value?.wordCount);
  } catch {
    return false;
  }
}
