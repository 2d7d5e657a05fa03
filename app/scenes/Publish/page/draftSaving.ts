import {AppState} from 'react-native';
import {writingProps} from '@/app/cells/article/openDraft';
import {coverAt} from '@/app/components/Input/RichTextInput/TextPictures';
import {showToast} from '@/app/components/overlays/Toast';
import {osName} from '@/app/platform/os';
import {popIfShowing} from '@/app/router';
import {getSaving} from '@/app/services/currentStore';
import {formatHtml, unformatHtml} from '@/app/services/HtmlTextUtils';
import {textCloses, textOpens} from '@/app/services/openTexts';
import {withAddresses} from '@/app/services/pickedPictures';
import {timeOf} from '@/packages/common/dateFormat';
import {withPatience} from '@/packages/common/withPatience';
import type {Draft, PicturePlace} from '@/packages/content/model/records/feed/Draft';
import {latestValue} from './latestValue';
import {DraftStatus, type PublishArticleProps, type PublishPage} from './publishPage';
import {getSubmitValue, isInputEmpty} from './submitValue';

/** After the last key. */
const PAUSE = 1500;
/** The editor tells of a key a moment later; together less than a second. */
const UNTIL_KEPT = 600;

const TITLES: Record<number, string> = {
  [DraftStatus.SAVING]: '正在保存中...',
  [DraftStatus.SAVED]: '保存成功',
  [DraftStatus.FAILED]: '保存失败',
  [DraftStatus.TYPING]: '输入中...',
};

/** What the editor makes of a text that it is given. */
function shownOf({defaultTitle = '', defaultContent, defaultCover}: PublishArticleProps): string[] {
  const {url, localPath} = coverAt(defaultCover?.url);
  return [defaultTitle.trim(), unformatHtml(defaultContent), url || localPath];
}

function writtenOn({publishEditor}: PublishPage): string[] {
  const {title, content, cover} = publishEditor?.publishValue ?? {};
  return [title?.trim() ?? '', content ?? '', cover?.url || cover?.localPath || ''];
}

/** What a draft has was made ready for an editor: that changes pictures' tags and drops some signs. */
const asShown = (text: string) => unformatHtml(formatHtml(withAddresses(text)));

/** A picture that was uploaded meanwhile is the same one. */
const isSame = (one: string[], other: string[]) =>
  one.every((part, index) => part === other[index] || asShown(part) === asShown(other[index]));

/** Hands over what is typed: what becomes of it, `textWorker.ts` tells. */
export function draftSaving(page: PublishPage) {
  let timer: ReturnType<typeof setTimeout> | undefined;
  let keepTimer: ReturnType<typeof setTimeout> | undefined;
  /** From when camera or album opens until the editor has what was picked. */
  let isPicking = false;
  let pickTimer: ReturnType<typeof setTimeout> | undefined;
  /** The last change of the draft that this page knows. */
  let seenAt: number | undefined;
  const {textId, writer} = page;
  let seen = shownOf(page.props);
  /** What the draft had from here last. */
  let handed = seen;

  /** Whether a text is the one that stands here. */
  const isShown = (text: PublishArticleProps) => isSame(shownOf(text), seen);

  /** Tells whether the editor holds something new. */
  function noteChange(): boolean {
    const now = writtenOn(page);
    if (now.every((text, index) => text === seen[index])) return false;
    seen = now;
    page.isTouched = true;
    return true;
  }

  /** Goes on from the version that the draft is now. */
  function follow({savedAt, publishedId, updatedAt}: Draft) {
    const held = shownOf(writingProps(page.props.heldText(textId)));
    // what another device wrote isn't what stands here, and nobody goes on from it
    if (!isSame(held, handed) && !isSame(held, seen)) return;
    page.basis = {savedAt, publishedId};
    seenAt = updatedAt;
  }

  /** Takes what the draft has learnt from the backend. */
  function learn() {
    const draft = page.props.heldDraft(textId);
    if (!draft) return;
    const {draftId: feedId, articleId, statusId, isLocalFeed} = draft;
    follow(draft);
    page.setState({isDraft: true, feedId, articleId, statusId, isLocalFeed});
  }

  /** What stands here is an article now, which its writer edits from now on. */
  function goOnFromArticle(feedId?: string) {
    page.setState({operType: 'update', isDraft: false, feedId, articleId: undefined, statusId: undefined});
    page.basis = page.props.versionOf({feedId});
  }

  const open = {
    onAnswer: learn,
    onPublished(feedId: string) {
      // what it says already needs no draft
      page.isTouched = seen.some((text, index) => text !== handed[index]);
      goOnFromArticle(feedId);
    },
    takePicture: (address: string, place: PicturePlace) =>
      page.withEditor(editor => editor.takePicture(address, place)),
  };

  /** Takes what was written on the text elsewhere, as long as nothing was typed on what stands here. */
  function showNewest() {
    if (!page.mounted || page.isSubmitting || page.isLeaving || timer || isPicking) return;
    // an editor that isn't ready holds nothing yet
    if (!isInputEmpty(page) && noteChange()) return;
    const draft = page.props.heldDraft(textId);
    // its writer has deleted it: only what he writes from now on makes another one
    if (!draft) return endDraft();
    const {syncFlag, savedAt, updatedAt} = draft;
    const {basis} = page;
    const isOlder = savedAt === basis.savedAt || timeOf(savedAt) <= timeOf(basis.savedAt);
    const isKnown = syncFlag ? isOlder : updatedAt === seenAt;
    if (isKnown) return;
    const newest = writingProps(page.props.heldText(textId));
    if (isShown(newest)) {
      // another device may have chosen where it is to go
      if (page.state.operType === 'create') page.chosen = {tags: newest.tags, ctrbTags: newest.ctrbTags};
      return learn();
    }
    endDraft();
    page.props.onSwitchDraft(newest);
  }

  /** A picture goes into the text for which it is picked. */
  function picks(isOpen: boolean) {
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

  /** From now on the draft has these words; for a picture that is picked there is one without any, too. */
  function keepNow(isForPicture = false) {
    clearTimeout(keepTimer);
    keepTimer = undefined;
    if (!isForPicture && (!page.isTouched || isInputEmpty(page))) return;
    const draft = page.props.heldDraft(textId);
    // a list that others asked for may have named it
    if (draft && (draft.savedAt !== page.basis.savedAt || draft.publishedId !== page.basis.publishedId)) follow(draft);
    const {operType, feedId, articleId, isLocalFeed, statusId, category} = page.state;
    const {tags = [], ctrbTags = [], subCategory, isGlobal = false, privacy} = {...page.props, ...page.chosen};
    // an article that is edited has no draft yet, a new text isn't known at all
    const known = page.state.isDraft ? {articleId, isLocalFeed, statusId} : {};
    const ids = {textId, writer, feedId: feedId || textId, ...known};
    const chosen = {category: category as '', subCategory, isGlobal, privacy, tags, ctrbTags};
    const fixed = {platform: osName, feedType: 'article' as const, operType};
    const text = {...fixed, ...ids, ...chosen, ...getSubmitValue(page), basis: page.basis};
    // the draft goes on from what this page shows
    textOpens(textId, open);
    page.props.keepText(text);
    handed = writtenOn(page);
    seenAt = page.props.heldDraft(textId)?.updatedAt;
  }

  function onInputEditing(payload = '') {
    // an upload may end when the page has closed
    if (!page.mounted || isAnswer(page, payload) || !noteChange()) return;
    clearTimeout(timer);
    if (isInputEmpty(page)) {
      stopTimers();
      page.props.emptyText(textId);
      return page.setState({draftStatus: DraftStatus.IDLE});
    }
    if (page.state.draftStatus !== DraftStatus.TYPING) page.setState({draftStatus: DraftStatus.TYPING});
    timer = setTimeout(interval, PAUSE);
    // an editor tells its last word a moment late, and in the background a phone stops all timers
    if (AppState.currentState === 'background') keepNow();
    else keepTimer ??= setTimeout(keepNow, UNTIL_KEPT);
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
    keepNow();
    const sent = seen;
    page.setState({draftStatus: DraftStatus.SAVING});
    const isSaved = await page.props.saveText(textId);
    learn();
    const isStill = !page.isSubmitting && sent === seen;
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
    // what was only looked at must not replace what another device wrote meanwhile
    const isSaved = page.isTouched ? false : (page.props.heldDraft(textId)?.syncFlag ?? true);
    if (!isSaved) {
      // another device has no pictures but those that are uploaded
      const uploads = Promise.resolve(page.publishEditor?.uploadPictures());
      const [wasSaved] = await Promise.all([withPatience(doSaveDraft()), withPatience(uploads)]);
      if (page.mounted && !page.isSubmitting) await tellEnd(wasSaved, wasDraft);
    }
    page.isLeaving = false;
    if (page.mounted && !page.isSubmitting) popIfShowing(page.sceneId);
    return true;
  }

  async function tellEnd(wasSaved = false, wasDraft = false) {
    if (wasSaved) return wasDraft && showToast({text: '草稿保存成功', type: 'success'});
    // only this run has it: its writer can still copy it, or make room
    if (!(await withPatience(getSaving().keepDrafts()))) showToast({text: '保存失败'});
  }

  /** Before another page shows the drafts. */
  async function saveFirst() {
    await latestValue(page);
    if (noteChange() || timer) await withPatience(doSaveDraft());
  }

  const getDraftStatusText = () => (page.state.isConnected && TITLES[page.state.draftStatus ?? 0]) || '';

  /** The page has opened. */
  function begin() {
    textOpens(textId, open);
    const {savedAt, publishedId, updatedAt = page.props.heldDraft(textId)?.updatedAt} = page.props;
    seenAt = updatedAt;
    const {feedId, articleId, isDraft} = page.state;
    if (savedAt || publishedId || !feedId) return;
    const held = page.props.heldDraft(textId);
    const {savedAt: saved, publishedId: published} = held ?? page.props.versionOf({feedId, articleId});
    page.basis = {savedAt: isDraft ? saved : undefined, publishedId: published};
  }

  /** It closes, maybe in the middle of a word. */
  async function end(): Promise<void> {
    keepNow();
    stopTimers();
    if (page.isTouched) await page.props.saveText(textId);
    textCloses(textId, open);
  }

  /** An article holds the text now, or its writer has chosen another one. */
  function endDraft() {
    stopTimers();
    page.isTouched = false;
  }

  /** After a publish that failed. */
  function resume() {
    if (page.isTouched) timer ??= setTimeout(interval, PAUSE);
  }

  return {
    onInputEditing,
    interval,
    doSaveDraft,
    getDraftStatusText,
    keepNow,
    noteChange,
    isShown,
    saveFirst,
    learn,
    goOnFromArticle,
    showNewest,
    picks,
    begin,
    end,
    endDraft,
    resume,
    stopTimers,
  };
}

/** The editor only answered a request for its value. */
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
