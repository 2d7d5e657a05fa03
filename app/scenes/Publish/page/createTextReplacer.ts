import {editorProps} from '@/app/cells/article/openDraft';
import {Delay} from './delay';
import type {EditorText} from './editorText';
import type {PageDraft} from './pageDraft';
import type {PublishPage} from './publishPage';
import {isInputEmpty} from './submitValue';

/** Milliseconds after picking until the editor has the picture. */
const UNTIL_INSERTED = 1500;

/**
 * Replaces the page's text when another device or page has saved a newer one. `isSavePending` tells whether the user has
 * just typed, `endDraft` stops saving the old text.
 */
export function createTextReplacer(
  page: PublishPage,
  text: EditorText,
  pageDraft: PageDraft,
  {isSavePending, endDraft}: {isSavePending(): boolean; endDraft(): void},
) {
  let isPickerOpen = false;
  const afterPicking = new Delay(showNewest, UNTIL_INSERTED);

  /** Shows the text that another device or page has saved, unless the user has typed here meanwhile. */
  function showNewest() {
    if (!page.mounted || page.isSubmitting || page.isLeaving) return;
    if (isSavePending() || isPickerOpen || afterPicking.isRunning) return;
    // an editor that is still loading is empty, which isn't a change
    if (!isInputEmpty(page) && text.noteChange()) return;
    const draft = pageDraft.current();
    // the draft was deleted: only further typing creates a new one
    if (!draft) return endDraft();
    if (pageDraft.isKnown(draft)) return;
    const newest = editorProps(page.props.storedText(page.textId));
    if (text.isShown(newest)) return pageDraft.copyIds();
    endDraft();
    page.props.onSwitchDraft(newest);
  }

  /** Called when the camera or album opens or closes: `showNewest` must not replace the text that gets the picture. */
  function setPicking(isOpen: boolean) {
    isPickerOpen = isOpen;
    if (isOpen) afterPicking.stop();
    else afterPicking.restart();
  }

  return {showNewest, setPicking};
}
