import type {PlainAction} from '@/packages/common/actions';
import type {ActionContext} from '@/packages/common/asyncAction';
import {withCacheClear} from '@/packages/common/callbacks';
import {isSameUser, requireSameUser} from '@/packages/common/slices';
import type {RootState} from '@/packages/common/state';
import {findDraft} from '../model/feed/drafts';
import type {Article} from '../model/records/feed/Article';
import type {DraftFields} from '../model/records/feed/Draft';

type QueuedContext = Pick<ActionContext<unknown>, 'getState' | 'state' | 'dispatchAlways'>;

/** For each text, the last call that is running or waiting. */
const lastCalls = new Map<string, Promise<unknown>>();

/** The current id of a draft. Its page may still use the id from before the first save. */
export function currentDraftId<I extends string | undefined>({feed}: RootState, id: I): I {
  return (findDraft(feed.draftById, id)?.draftId as I) ?? id;
}

/**
 * Runs the calls for a text one after the other, so that each call can use the ids from the previous response. `isLast`
 * is true if no other call waits.
 */
export function enqueueCall<R>(run: QueuedContext, textId: string, call: (isLast: boolean) => Promise<R>): Promise<R> {
  const before = lastCalls.get(textId) ?? Promise.resolve();
  const turn: Promise<R> = before
    .catch(() => undefined)
    .then(() => {
      requireSameUser(run);
      return call(lastCalls.get(textId) === turn);
    });
  lastCalls.set(textId, turn);
  const end = () => {
    if (lastCalls.get(textId) === turn) lastCalls.delete(textId);
  };
  turn.then(end, end);
  return turn;
}

/** The key for `enqueueCall`. A user has only one review of a feed, so all calls for it share a key. */
export const reviewQueueKey = (feedId: string) => `review of ${feedId}`;

export const hasPendingCall = ({draftType, feedId = '', textId = ''}: Partial<DraftFields>) =>
  lastCalls.has(draftType === 'review' ? reviewQueueKey(feedId) : textId);

/**
 * Stores a response. Changes to the sender's own text (`own`) are stored even after he has signed out, all others only
 * while he is signed in.
 */
export const storeResponse = (run: QueuedContext, own: PlainAction[], others: PlainAction[] = []) =>
  run.dispatchAlways(withCacheClear(...(isSameUser(run) ? others : []), ...own));

/** Finds an author's draft by either of its ids, even while another user is signed in. */
export function draftOfWriter({feed}: RootState, writer: string, id: string | undefined) {
  const texts = feed.writer === writer ? feed : feed.unsent.get(writer);
  const draft = texts && findDraft(texts.draftById, id);
  return draft && {draft, text: texts.articleById.get(draft.articleId ?? '')};
}

/** Returns the text if it was changed after it was sent to be published. These changes belong to the next version. */
export function textIfChangedSince(
  run: QueuedContext,
  writer: string,
  id: string,
  sentAt?: number,
): Article | undefined {
  const held = draftOfWriter(run.getState(), writer, id);
  return held && held.draft.updatedAt !== sentAt ? held.text : undefined;
}
