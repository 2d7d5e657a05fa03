import {PERSIST_KEY_PREFIX} from '@/app/environment';
import {keyValueStore} from '@/app/platform/keyValueStore';
import {action, type PlainAction} from '@/packages/common/actions';
import {isObject} from '@/packages/common/schemas';
import type {StoredDraft} from '@/packages/content/model/feed/storedDrafts';

// Each draft has its own storage key, so that a key press rewrites only that draft. The saved feed slice contains the
// drafts, too, but those copies are ignored.
const PREFIX = `${PERSIST_KEY_PREFIX}draft:`;

/**
 * `slot` is the number of a window: see `takeSlot`. Each window writes only its own keys, so windows don't overwrite
 * each other's drafts. Another window takes over the drafts of a closed one.
 */
export const draftKey = (slot: number, draft: StoredDraft['draft']) => `${PREFIX}${slot}:${userAndTextIdOf(draft)}`;
export const slotOf = (key: string) => Number(key.slice(PREFIX.length).split(':')[0]);

/** Returns undefined if the stored value isn't a valid draft. Rejects when the storage fails. */
export async function readDraft(key: string): Promise<StoredDraft | undefined> {
  const kept = await keyValueStore.get(key);
  try {
    const text: unknown = JSON.parse(kept ?? '');
    return isObject(text) && isObject(text.draft) ? (text as unknown as StoredDraft) : undefined;
  } catch {
    return undefined;
  }
}

/** Contains the user, because two users may edit the same article on one device. */
export const userAndTextIdOf = ({userId = '', textId}: StoredDraft['draft']) => `${userId}:${textId}`;

export const readDraftKeys = async (isWanted: (slot: number) => boolean) =>
  (await keyValueStore.keys()).filter(key => key.startsWith(PREFIX) && isWanted(slotOf(key)));

/** Actions that put the texts back into the store, one for each author. */
export function actionsToRestoreDrafts(texts: StoredDraft[]): PlainAction[] {
  const writers = new Set(texts.map(({draft}) => draft.userId));
  return [...writers].map(userId =>
    action('RESTORE_DRAFTS', {userId: userId ?? '', texts: texts.filter(({draft}) => draft.userId === userId)}),
  );
}

export const isUnchangedDraft = (one: StoredDraft | undefined, other: StoredDraft) =>
  one !== undefined && (['draft', 'article', 'feed', 'review'] as const).every(part => one[part] === other[part]);
