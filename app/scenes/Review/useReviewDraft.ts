import {type RefObject, useEffect, useState} from 'react';
import {AppState} from 'react-native';
import type {AtMentionInputHandle} from '@/app/components/mentions/AtMentionInput';
import {findMentions} from '@/app/components/mentions/mentionRules';
import {onPageEnd} from '@/app/platform/pageEnd';
import {useIsShowing} from '@/app/router';
import type {SceneProps} from '@/app/router/sceneTable';
import {registerEditorPage, unregisterEditorPage} from '@/app/services/editorPages';
import {generateUUID} from '@/packages/common/ids';
import type {deleteReviewDraft, storeReviewDraft} from '@/packages/content/actions';

interface Page extends Pick<SceneProps['FEED_REVIEW'], 'feedId' | 'review'> {
  writer?: string;
  /** The draft that existed when the page opened. */
  draft?: {textId?: string};
  storeReviewDraft: (params: Parameters<typeof storeReviewDraft>[0]) => unknown;
  deleteReviewDraft: (params: Parameters<typeof deleteReviewDraft>[0]) => unknown;
}

type Input = RefObject<AtMentionInputHandle | null>;

/** Milliseconds from the first unsaved change until the draft is saved. */
const SAVE_DELAY = 1000;

const nothing = () => undefined;

/** Saves the text on the page as a draft, as long as it differs from the published review. */
function createDraftSaver(
  {feedId, writer = '', review, draft, storeReviewDraft, deleteReviewDraft}: Page,
  score: number,
  input: Input,
) {
  const reviewId = review?.id;
  let textId = draft?.textId ?? reviewId ?? generateUUID();
  const published = {score: review?.score ?? 0, content: findMentions(review?.content, review?.atUsers).content};
  /** The text field. Stored here, because `input.current` is already null when the last text is saved on unmount. */
  let field: AtMentionInputHandle | null = null;
  let timer: ReturnType<typeof setTimeout> | undefined;
  let isTouched = false;
  let isEmptied = false;

  /**
   * Whether no draft is needed: nothing has changed, or the user has deleted the whole text. Deleting the text also
   * discards the stars, because the user can't unset them.
   */
  const needsNoDraft = (content: string) =>
    (content === published.content && score === published.score) || (!content && (Boolean(reviewId) || isEmptied));

  function storeNow() {
    clearTimeout(timer);
    timer = undefined;
    if (!isTouched || !field || !writer) return;
    isTouched = false;
    const {content, activeUsers} = field.peek();
    if (needsNoDraft(content)) {
      deleteReviewDraft({feedId, textId, writer});
    } else {
      const atUsers = activeUsers.map(({id, nickname = ''}) => ({id, nickname}));
      const text = {content, abstract: content, reviewScore: score, atUsers};
      // undefined keeps the `knownWords` of the stored draft
      const knownWords = published.content ? {published: published.content} : undefined;
      storeReviewDraft({...text, feedId, reviewId, textId, writer, knownWords});
    }
    textId = reviewId ?? textId;
  }

  function touch() {
    isTouched = true;
    field = input.current;
    // phones stop timers in the background
    if (AppState.currentState === 'background') storeNow();
    else timer ??= setTimeout(storeNow, SAVE_DELAY);
  }

  return {
    storeNow,
    onTextChange(content: string) {
      isEmptied = !content;
      touch();
    },
    onStarsChange(chosen: number) {
      if (chosen === score) return;
      score = chosen;
      isEmptied = false;
      touch();
    },
    /** Saves the text before it is sent. Returns its id: publishing removes the draft with this id. */
    saveBeforePublishing() {
      touch();
      storeNow();
      return textId;
    },
    /** Removes the draft after `content` was published, unless the user has typed more since. */
    removePublished(content: string) {
      Object.assign(published, {content, score});
      if (field?.peek().content === content) deleteReviewDraft({feedId, textId, writer});
    },
    open() {
      // marks the review as open, so that a draft of it from another window isn't restored until this page has closed
      const self = {onAnswer: nothing, onPublished: nothing, insertPicture: nothing};
      const name = reviewId ?? textId;
      registerEditorPage(name, self);
      // the draft equals the published review: it was published, and only the response was lost
      if (draft && input.current && needsNoDraft(input.current.peek().content))
        deleteReviewDraft({feedId, textId, writer});
      const appState = AppState.addEventListener('change', now => now !== 'active' && storeNow());
      const stopListening = onPageEnd(storeNow);
      return () => {
        appState.remove();
        stopListening();
        storeNow();
        unregisterEditorPage(name, self);
      };
    },
  };
}

export function useReviewDraft(page: Page, score: number, input: Input) {
  const [draftSaver] = useState(() => createDraftSaver(page, score, input));
  useEffect(() => draftSaver.open(), [draftSaver]);
  // save when the page starts to close: the user may open it again before it unmounts
  const isShowing = useIsShowing();
  useEffect(() => {
    if (!isShowing) draftSaver.storeNow();
  }, [isShowing, draftSaver]);
  return draftSaver;
}
