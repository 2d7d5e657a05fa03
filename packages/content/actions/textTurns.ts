import type {PlainAction} from '@/packages/common/actions';
import type {Work} from '@/packages/common/asyncAction';
import {changed} from '@/packages/common/callbacks';
import {isHere, requireSender} from '@/packages/common/slices';
import type {RootState} from '@/packages/common/state';
import {findDraft} from '../model/feed/drafts';
import type {Article} from '../model/records/feed/Article';
import type {DraftFields} from '../model/records/feed/Draft';

type Run = Pick<Work<unknown>, 'getState' | 'state' | 'settle'>;

/** The last call that was made for each text and hasn't ended. */
const lastCalls = new Map<string, Promise<unknown>>();

/** What the backend calls a text that a page may still know by its first name. */
export function currentId<I extends string | undefined>({feed}: RootState, id: I): I {
  return (findDraft(feed.draftById, id)?.draftId as I) ?? id;
}

/**
 * Calls for one text go out one after the other, so that each knows the ids that the last one brought. `isLast` tells
 * that none waits behind this one.
 */
export function inTurn<R>(run: Run, textId: string, call: (isLast: boolean) => Promise<R>): Promise<R> {
  const before = lastCalls.get(textId) ?? Promise.resolve();
  const turn: Promise<R> = before
    .catch(() => undefined)
    .then(() => {
      requireSender(run);
      return call(lastCalls.get(textId) === turn);
    });
  lastCalls.set(textId, turn);
  const end = () => {
    if (lastCalls.get(textId) === turn) lastCalls.delete(textId);
  };
  turn.then(end, end);
  return turn;
}

/** A reader has one review of a feed, so whatever concerns it waits for the same turn. */
export const reviewTurn = (feedId: string) => `review of ${feedId}`;

/** Whether a call for a text hasn't ended. */
export const isCalled = ({draftType, feedId = '', textId = ''}: Partial<DraftFields>) =>
  lastCalls.has(draftType === 'review' ? reviewTurn(feedId) : textId);

/** What an answer says of its sender's own text reaches it also when he has left; everything else only while he is here. */
export const storeAnswer = (run: Run, own: PlainAction[], others: PlainAction[] = []) =>
  run.settle(changed(...(isHere(run) ? others : []), ...own));

/** The draft that a writer has, also while somebody else is signed in; known by either of its ids. */
export function writersDraft({feed}: RootState, writer: string, id: string | undefined) {
  const texts = feed.writer === writer ? feed : feed.unsent.get(writer);
  const draft = texts && findDraft(texts.draftById, id);
  return draft && {draft, text: texts.articleById.get(draft.articleId ?? '')};
}

/** What was written since a text was sent to be published: it is the next version now. */
export function writtenSince(run: Run, writer: string, id: string, sentAt?: number): Article | undefined {
  const held = writersDraft(run.getState(), writer, id);
  return held && held.draft.updatedAt !== sentAt ? held.text : undefined;
}
