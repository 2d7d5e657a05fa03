import type {PublishValue} from '@/app/components/Input/RichTextInput/publishEditor';
import {coverAt} from '@/app/components/Input/RichTextInput/TextPictures';
import {showToast} from '@/app/components/overlays/Toast';
import {osName} from '@/app/platform/os';
import {popIfShowing} from '@/app/router';
import {unformatHtml} from '@/app/services/HtmlTextUtils';
import {timeOf} from '@/packages/common/dateFormat';
import {outcome} from '@/packages/common/outcome';
import {currentId} from '@/packages/content/actions/textTurns';
import {wordsOf} from '@/packages/content/model/feed/drafts';
import {dropText, keepText, type OpenText, openNow} from '../saving/openTexts';
import {isNew, isTextKept, type TextIds} from '../saving/saveText';
import {latestValue} from './latestValue';
import {DraftStatus, type PublishPage} from './publishPage';
import {getSubmitValue, isInputEmpty} from './submitValue';

/** After the last key. */
const PAUSE = 1500;
/** The editor tells of a key a moment later; together less than a second. */
const UNTIL_KEPT = 600;
/** The device has the text; who wants to leave doesn't wait longer for the backend. */
const PATIENCE = 5000;

/** So soon after an answer nobody has gone on writing on another device. */
const UNTIL_ELSEWHERE = 20_000;

const TITLES: Record<number, string> = {
  [DraftStatus.SAVING]: '正在保存中...',
  [DraftStatus.SAVED]: '保存成功',
  [DraftStatus.FAILED]: '保存失败',
  [DraftStatus.TYPING]: '输入中...',
};

/** The last saves of pages that have closed, by their texts. */
const lastSaves = new Map<string, Promise<void>>();

/** Answers nothing when that is too long for who waits. */
export async function withPatience<T>(work: Promise<T>, patience = PATIENCE): Promise<T | undefined> {
  let timer: ReturnType<typeof setTimeout> | undefined;
  const end = new Promise<undefined>(resolve => {
    timer = setTimeout(() => resolve(undefined), patience);
  });
  const result = await Promise.race([work, end]);
  clearTimeout(timer);
  return result;
}

/** The text as it is saved now. */
export function openText(page: PublishPage): OpenText {
  const {operType, isDraft, feedId = page.textId, articleId, statusId, isLocalFeed, category} = page.state;
  const {tags = [], ctrbTags = []} = page.props;
  const {savedAt} = page;
  // an article that is edited has no draft yet, a new text isn't known at all
  const ids = isDraft ? {articleId, statusId, isLocalFeed} : {};
  return {
    id: page.textId,
    writer: page.writer,
    isDraft,
    params: {
      platform: osName,
      feedType: 'article',
      operType,
      feedId,
      ...ids,
      tags,
      ctrbTags,
      savedAt,
      category: category as OpenText['params']['category'],
      ...getSubmitValue(page),
    },
  };
}

/** Keeps a draft of the text while somebody writes. */
export function draftSaving(page: PublishPage) {
  let timer: ReturnType<typeof setTimeout> | undefined;
  let keepTimer: ReturnType<typeof setTimeout> | undefined;
  let saving: Promise<unknown> | undefined;
  let isWaiting = false;
  /** The page of the same text from which its writer came here by way of others. */
  let below: ReturnType<typeof openNow.get>;
  /** When the backend told last that nothing would be replaced, or was asked. */
  let askedAt = Number.NEGATIVE_INFINITY;
  let isFree = Promise.resolve(true);
  const {defaultCover, defaultTitle = '', defaultContent} = page.props;
  const coverOf = ({url, localPath}: PublishValue['cover']) => url || localPath;
  let seen = [defaultTitle.trim(), unformatHtml(defaultContent), coverOf(coverAt(defaultCover?.url))];
  /** What the backend may hold of this page, also when an answer was lost. */
  let known = [wordsOf({title: defaultTitle, content: unformatHtml(defaultContent)})];

  /** What comes next may wait for the backend: the last words are written before. */
  function stopTimers() {
    clearTimeout(timer);
    timer = undefined;
    keepNow();
  }

  /** Writes the open text at once when it waits to be written. */
  function keepNow() {
    if (!keepTimer) return;
    clearTimeout(keepTimer);
    keepTimer = undefined;
    keepText(openText(page));
  }

  function isChanged() {
    const {title, content, cover} = page.publishEditor?.publishValue ?? {};
    const now = [title?.trim() ?? '', content ?? '', cover ? coverOf(cover) : ''];
    if (now.every((text, index) => text === seen[index])) return false;
    seen = now;
    return true;
  }

  /** Takes what came with an answer and was no typing. */
  function noteChange() {
    if (isChanged()) page.edits += 1;
  }

  function onInputEditing(payload = '') {
    // an upload may end when the page has closed
    if (!page.mounted || isAnswer(page, payload)) return;
    if (!isChanged()) return keepNow();
    page.edits += 1;
    clearTimeout(timer);
    timer = undefined;
    if (isInputEmpty(page)) {
      page.setState({draftStatus: DraftStatus.IDLE});
      stopTimers();
      dropText(page.textId);
      return;
    }
    if (page.state.draftStatus !== DraftStatus.TYPING) {
      page.setState({draftStatus: DraftStatus.TYPING});
      // by the time of the save there is an answer
      mayReplace();
    }
    timer = setTimeout(interval, PAUSE);
    keepTimer ??= setTimeout(keepNow, UNTIL_KEPT);
  }

  function interval() {
    clearTimeout(timer);
    timer = undefined;
    if (isInputEmpty(page)) page.setState({draftStatus: DraftStatus.IDLE});
    else doSaveDraft();
  }

  /**
   * Whether a save or a publish replaces no words that this page never had. The answer counts for a while, so that who
   * goes on writing waits for none.
   */
  function mayReplace(): Promise<boolean> {
    const text = openText(page);
    if (isNew(text) || Math.abs(Date.now() - askedAt) < UNTIL_ELSEWHERE) return isFree;
    askedAt = Date.now();
    // else what another device wrote would take its place here
    if (page.hasUnsaved) page.props.keepDraft(text);
    isFree = outcome(page.props.fetchUserDrafts, {userId: page.writer, pagingMode: 'pageLoad'}).then(({ok}) => {
      const copy = page.props.savedCopyOf(text.params.feedId);
      const isKnown = !copy || known.includes(wordsOf(copy)) || timeOf(copy.updatedAt) <= timeOf(page.savedAt);
      page.isOvertaken = ok && !isKnown;
      if (ok && isKnown) return true;
      askedAt = Number.NEGATIVE_INFINITY;
      return false;
    });
    return isFree;
  }

  function sendText(hearing: Parameters<typeof page.props.saveText>[1]) {
    const text = openText(page);
    known.push(wordsOf(text.params));
    return page.props.saveText(text, {...hearing, mayReplace});
  }

  /** One save after the other, so that each goes out with the ids that the last one brought. */
  async function saveInTurn(): Promise<boolean> {
    while (saving) await saving;
    if (!mayBeSaved()) return false;
    const edits = page.edits;
    const wasNew = !page.state.isDraft;
    const isUnchanged = () => page.edits === edits;
    clearTimeout(keepTimer);
    keepTimer = undefined;
    page.props.keepDraft(openText(page));
    page.setState({draftStatus: DraftStatus.SAVING});
    return new Promise(resolve => {
      let isHeard = false;
      const onEnd = (ok: boolean, ids: TextIds) => {
        isHeard = true;
        if (ok) known = known.slice(-1);
        if (ok && !page.isOvertaken) {
          askedAt = Date.now();
          isFree = Promise.resolve(true);
        }
        takeIds(ids, ok);
        page.savedEdits = edits;
        if (!page.isSubmitting && isUnchanged()) {
          page.setState({draftStatus: ok ? DraftStatus.SAVED : DraftStatus.FAILED});
        }
        resolve(ok && !wasNew);
      };
      const running = sendText({onEnd, isLatest: () => isUnchanged() && isLastPage()}).catch(() => false);
      saving = running.then(() => {
        saving = undefined;
        if (isHeard) return;
        // it has ended without a save, since the writer isn't signed in any more
        if (isUnchanged()) page.setState({draftStatus: DraftStatus.FAILED});
        resolve(false);
      });
    });
  }

  const mayBeSaved = () => page.mounted && !page.isSubmitting && !isInputEmpty(page);

  function takeIds({feedId, articleId, statusId, savedAt, isLocalFeed = page.state.isLocalFeed}: TextIds, ok: boolean) {
    const {state} = page;
    page.savedAt = savedAt ?? page.savedAt;
    page.setState({
      isDraft: true,
      isLocalFeed: ok ? false : isLocalFeed,
      feedId: feedId ?? state.feedId,
      articleId: articleId ?? state.articleId,
      statusId: statusId ?? state.statusId,
    });
  }

  async function doSaveDraft(leave = false) {
    if (leave) return leaveWithDraft();
    // the one that waits takes these words too
    if (!mayBeSaved() || isWaiting) return;
    isWaiting = Boolean(saving);
    await saving;
    isWaiting = false;
    await saveInTurn();
  }

  async function leaveWithDraft() {
    if (!mayBeSaved() || page.isLeaving) return;
    page.isLeaving = true;
    await latestValue(page);
    noteChange();
    stopTimers();
    // what was only looked at must not replace what another device wrote meanwhile
    if (!page.edits && page.props.isTextSaved(openText(page))) {
      page.isLeaving = false;
      popIfShowing(page.sceneId);
      return;
    }
    // another device has no pictures but those that are uploaded: what ends now goes along with the last save
    const uploads = Promise.resolve(page.publishEditor?.uploadPictures());
    const [wasSaved] = await Promise.all([withPatience(saveInTurn()), withPatience(uploads)]);
    const text = openText(page);
    const isSafe = wasSaved || page.props.isTextSaved(text) || (await isTextKept(text));
    page.isLeaving = false;
    if (!page.mounted || page.isSubmitting) return;
    if (wasSaved) showToast({text: '草稿保存成功', type: 'success'});
    // only this run has it: its writer can still copy it, or make room
    if (!isSafe) showToast({text: '保存失败'});
    popIfShowing(page.sceneId);
  }

  /** Before another page shows the drafts. */
  async function saveFirst() {
    await latestValue(page);
    noteChange();
    if (page.hasUnsaved) await withPatience(doSaveDraft());
    if (page.hasUnsaved && mayBeSaved()) page.props.keepDraft(openText(page));
  }

  const getDraftStatusText = () => (page.state.isConnected && TITLES[page.state.draftStatus ?? 0]) || '';

  function learnTime() {
    const {isDraft, feedId, articleId} = page.state;
    page.savedAt = isDraft ? page.props.savedTimeOf({feedId, articleId}) : undefined;
  }

  function begin() {
    below = openNow.get(page.textId);
    openNow.set(page.textId, page);
    learnTime();
    // an earlier page of this text may still be saving; it must not come last
    const before = [...lastSaves].find(([id]) => currentId(id) === currentId(page.textId))?.[1];
    saving = before?.then(() => {
      saving = undefined;
      learnTime();
    });
  }

  /** The page closes, maybe in the middle of a word. */
  function end(): Promise<void> {
    stopTimers();
    const last = saveLast().finally(() => {
      if (lastSaves.get(page.textId) === last) lastSaves.delete(page.textId);
    });
    lastSaves.set(page.textId, last);
    return last;
  }

  const isLastPage = () => openNow.get(page.textId) === page;

  function giveBack() {
    if (!isLastPage()) return;
    if (below?.mounted) openNow.set(page.textId, below);
    else openNow.delete(page.textId);
  }

  async function saveLast() {
    if (page.hasUnsaved && !isInputEmpty(page)) {
      const text = openText(page);
      keepText(text);
      const isKept = page.props.keepDraft(text);
      // the record waits for its writer, who may be back before the last save has ended
      if (!isKept) giveBack();
      await saving;
      // a picture may have been uploaded since
      if (isKept && page.props.isHeld(text)) page.props.keepDraft(openText(page));
      // with the ids that the last save brought
      if (isKept) await sendText({isLatest: isLastPage});
    }
    await saving;
    giveBack();
  }

  /** An article holds the text now. */
  function endDraft() {
    stopTimers();
    page.savedEdits = page.edits;
    return dropText(page.textId);
  }

  /** After a publish that failed. */
  function resume() {
    if (page.hasUnsaved) timer ??= setTimeout(interval, PAUSE);
  }

  const whenSaved = async () => {
    while (saving) await saving;
  };

  return {
    onInputEditing,
    interval,
    doSaveDraft,
    getDraftStatusText,
    keepNow,
    noteChange,
    saveFirst,
    whenSaved,
    mayReplace,
    learnTime,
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
