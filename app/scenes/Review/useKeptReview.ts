import {type RefObject, useEffect, useState} from 'react';
import {AppState} from 'react-native';
import type {AtMentionInputHandle} from '@/app/components/mentions/AtMentionInput';
import {mentionText} from '@/app/components/mentions/mentionRules';
import {onPageEnd} from '@/app/platform/pageEnd';
import {useIsShowing} from '@/app/router';
import type {SceneProps} from '@/app/router/sceneTable';
import {textCloses, textOpens} from '@/app/services/openTexts';
import {generateUUID} from '@/packages/common/ids';
import type {dropReview, keepReview} from '@/packages/content/actions';

interface Page extends Pick<SceneProps['FEED_REVIEW'], 'feedId' | 'review'> {
  writer?: string;
  /** What was there when it opened. */
  draft?: {textId?: string};
  keepReview: (params: Parameters<typeof keepReview>[0]) => unknown;
  dropReview: (params: Parameters<typeof dropReview>[0]) => unknown;
}

type Input = RefObject<AtMentionInputHandle | null>;

/** After the first change that isn't kept yet. */
const PAUSE = 1000;

const nothing = () => undefined;

/** Keeps what is written on the page as a draft, as long as it differs from what is published. */
function reviewKeeping(
  {feedId, writer = '', review, draft, keepReview, dropReview}: Page,
  score: number,
  input: Input,
) {
  const reviewId = review?.id;
  let textId = draft?.textId ?? reviewId ?? generateUUID();
  const published = {score: review?.score ?? 0, content: mentionText(review?.content, review?.atUsers).content};
  /** Its last words are asked for when it has gone. */
  let field: AtMentionInputHandle | null = null;
  let timer: ReturnType<typeof setTimeout> | undefined;
  let isTouched = false;
  let isEmptied = false;

  /** Whether there is nothing that could be lost. Stars can't be taken back: they go with the words. */
  const isDone = (content: string) =>
    (content === published.content && score === published.score) || (!content && (Boolean(reviewId) || isEmptied));

  function keepNow() {
    clearTimeout(timer);
    timer = undefined;
    if (!isTouched || !field || !writer) return;
    isTouched = false;
    const {content, activeUsers} = field.peek();
    if (isDone(content)) {
      dropReview({feedId, textId, writer});
    } else {
      const atUsers = activeUsers.map(({id, nickname = ''}) => ({id, nickname}));
      const text = {content, abstract: content, reviewScore: score, atUsers};
      // without a known review it goes on from what it went on from before
      const knownWords = published.content ? {published: published.content} : undefined;
      keepReview({...text, feedId, reviewId, textId, writer, knownWords});
    }
    textId = reviewId ?? textId;
  }

  function touch() {
    isTouched = true;
    field = input.current;
    // there a phone stops all timers
    if (AppState.currentState === 'background') keepNow();
    else timer ??= setTimeout(keepNow, PAUSE);
  }

  return {
    keepNow,
    write(content: string) {
      isEmptied = !content;
      touch();
    },
    star(chosen: number) {
      if (chosen === score) return;
      score = chosen;
      isEmptied = false;
      touch();
    },
    /** Before it is sent. Answers what the text is called, whose draft goes then. */
    send() {
      touch();
      keepNow();
      return textId;
    },
    /** What was typed since it was sent is the next text. */
    sent(content: string) {
      Object.assign(published, {content, score});
      if (field?.peek().content === content) dropReview({feedId, textId, writer});
    },
    open() {
      // what another window left of the same review waits until this page has closed
      const self = {onAnswer: nothing, onPublished: nothing, takePicture: nothing};
      const name = reviewId ?? textId;
      textOpens(name, self);
      // it was sent, and the answer was lost
      if (draft && input.current && isDone(input.current.peek().content)) dropReview({feedId, textId, writer});
      const appState = AppState.addEventListener('change', now => now !== 'active' && keepNow());
      const stopListening = onPageEnd(keepNow);
      return () => {
        appState.remove();
        stopListening();
        keepNow();
        textCloses(name, self);
      };
    },
  };
}

export function useKeptReview(page: Page, score: number, input: Input) {
  const [keeping] = useState(() => reviewKeeping(page, score, input));
  useEffect(() => keeping.open(), [keeping]);
  // a closed page is there until it has slid away, and its writer may be back before that
  const isShowing = useIsShowing();
  useEffect(() => {
    if (!isShowing) keeping.keepNow();
  }, [isShowing, keeping]);
  return keeping;
}
