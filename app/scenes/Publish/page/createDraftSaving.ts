import {AppState} from 'react-native';
import {showToast} from '@/app/components/overlays/Toast';
import {popIfShowing} from '@/app/router';
import {getPersistence} from '@/app/services/currentStore';
import {withTimeout} from '@/packages/common/withTimeout';
import {createTextReplacer} from './createTextReplacer';
import {Delay} from './delay';
import {EditorText} from './editorText';
import {PageDraft} from './pageDraft';
import {DraftStatus, type PublishPage} from './publishPage';
import {isInputEmpty} from './submitValue';
import {waitForLatestValue} from './waitForLatestValue';

/** Milliseconds between the last key press and the save to the backend. */
const UNTIL_SAVED = 1500;
/** Milliseconds between a change that the editor reports and the update of the draft in the store. */
const UNTIL_STORED = 600;

const TITLES: Record<number, string> = {
  [DraftStatus.SAVING]: '正在保存中...',
  [DraftStatus.SAVED]: '保存成功',
  [DraftStatus.FAILED]: '保存失败',
  [DraftStatus.TYPING]: '输入中...',
};

/** Passes typed text on to the store and the backend: see `textWorker.ts`. */
export function createDraftSaving(page: PublishPage) {
  const {textId} = page;
  const text = new EditorText(page);
  const pageDraft = new PageDraft(page, text);
  const storeDelay = new Delay(storeNow, UNTIL_STORED);
  const saveDelay = new Delay(interval, UNTIL_SAVED);
  const newest = createTextReplacer(page, text, pageDraft, {isSavePending: () => saveDelay.isRunning, endDraft});

  function stopTimers() {
    storeDelay.stop();
    saveDelay.stop();
  }

  /** Stops saving, because the text was published, deleted or replaced by another one. */
  function endDraft() {
    stopTimers();
    page.isTouched = false;
  }

  /** Writes the editor's text into the draft now. `isForPicture` creates a draft even if nothing was typed. */
  function storeNow(isForPicture = false) {
    storeDelay.stop();
    pageDraft.store(isForPicture);
  }

  function onInputEditing(payload = '') {
    // an upload may end after the page has closed
    if (!page.mounted || isAnswer(page, payload) || !text.noteChange()) return;
    if (isInputEmpty(page)) {
      stopTimers();
      page.props.deleteClearedDraft(textId);
      return page.setState({draftStatus: DraftStatus.IDLE});
    }
    if (page.state.draftStatus !== DraftStatus.TYPING) page.setState({draftStatus: DraftStatus.TYPING});
    saveDelay.restart();
    // the editor's last change can arrive when timers no longer run: in the background, or as the browser ends the page
    if (AppState.currentState === 'background' || page.isEnding) storeNow();
    else storeDelay.start();
  }

  function interval() {
    saveDelay.stop();
    if (isInputEmpty(page)) page.setState({draftStatus: DraftStatus.IDLE});
    else doSaveDraft();
  }

  const mayBeSaved = () => page.mounted && !page.isSubmitting && !isInputEmpty(page);

  /** Saves the text to the backend; returns whether that has succeeded. With `leave` the page then closes. */
  async function doSaveDraft(leave = false): Promise<boolean> {
    if (leave) return leaveWithDraft();
    if (!mayBeSaved()) return false;
    storeNow();
    const sent = text.shown;
    page.setState({draftStatus: DraftStatus.SAVING});
    const isSaved = await page.props.saveText(textId);
    pageDraft.copyIds();
    const isUnchanged = !page.isSubmitting && sent === text.shown;
    if (isUnchanged) page.setState({draftStatus: isSaved ? DraftStatus.SAVED : DraftStatus.FAILED});
    return isSaved;
  }

  async function leaveWithDraft() {
    if (!mayBeSaved() || page.isLeaving) return false;
    page.isLeaving = true;
    const wasDraft = page.state.isDraft;
    await waitForLatestValue(page);
    text.noteChange();
    stopTimers();
    // an unchanged text must not overwrite what another device has saved
    const isSaved = !page.isTouched && (pageDraft.current()?.syncFlag ?? true);
    if (!isSaved) {
      // other devices can only load uploaded pictures
      const uploads = Promise.resolve(page.publishEditor?.uploadPictures());
      const [wasSaved] = await Promise.all([withTimeout(doSaveDraft()), withTimeout(uploads)]);
      if (page.mounted && !page.isSubmitting) await showSaveResult(wasSaved, wasDraft);
    }
    page.isLeaving = false;
    if (page.mounted && !page.isSubmitting) popIfShowing(page.sceneId);
    return true;
  }

  return {
    ...newest,
    onInputEditing,
    interval,
    doSaveDraft,
    storeNow,
    endDraft,
    stopTimers,
    noteChange: () => text.noteChange(),
    isShown: text.isShown,
    copyDraftIds: () => pageDraft.copyIds(),
    continueFromArticle: (feedId?: string) => pageDraft.continueFromArticle(feedId),
    getDraftStatusText: () => (page.state.isConnected && TITLES[page.state.draftStatus ?? 0]) || '',
    /** Saves changes before the list of drafts opens. */
    async saveFirst() {
      await waitForLatestValue(page);
      if (text.noteChange() || saveDelay.isRunning) await withTimeout(doSaveDraft());
    },
    /** Resumes saving after a failed publish. */
    resume() {
      if (page.isTouched) saveDelay.start();
    },
    /** Called when the page opens. */
    begin: () => pageDraft.connect(),
    /** Saves the last changes when the page closes. */
    async end(): Promise<void> {
      storeNow();
      stopTimers();
      if (page.isTouched) await page.props.saveText(textId);
      pageDraft.disconnect();
    },
  };
}

async function showSaveResult(wasSaved = false, wasDraft = false) {
  if (wasSaved) return wasDraft && showToast({text: '草稿保存成功', type: 'success'});
  // neither the backend nor the device could store the text: warn the user, who can still copy it or free space
  if (!(await withTimeout(getPersistence().saveDrafts()))) showToast({text: '保存失败'});
}

/** Whether the editor's message reports no change, because it only responds to a request for the text. */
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
