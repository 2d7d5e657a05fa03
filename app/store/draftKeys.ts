import {PERSIST_KEY_PREFIX} from '@/app/environment';
import {keyValueStore} from '@/app/platform/keyValueStore';
import {action, type PlainAction} from '@/packages/common/actions';
import {isObject} from '@/packages/common/kinds';
import type {KeptText} from '@/packages/content/model/feed/keptTexts';

// Each draft has a key of its own, so that a key press writes no more than its text. What stands there decides about the
// drafts, whatever the saved slices say.
const PREFIX = `${PERSIST_KEY_PREFIX}draft:`;

/** Each open window has a desk of its own; what others left is taken over. */
export const keyAt = (desk: number, draft: KeptText['draft']) => `${PREFIX}${desk}:${nameOf(draft)}`;
export const deskOf = (key: string) => Number(key.slice(PREFIX.length).split(':')[0]);

/** Nothing when it holds no text; it fails when the storage does. */
export async function readText(key: string): Promise<KeptText | undefined> {
  const kept = await keyValueStore.get(key);
  try {
    const text: unknown = JSON.parse(kept ?? '');
    return isObject(text) && isObject(text.draft) ? (text as unknown as KeptText) : undefined;
  } catch {
    return undefined;
  }
}

/** Two people may edit the same article on one device. */
export const nameOf = ({userId = '', textId}: KeptText['draft']) => `${userId}:${textId}`;

export const readKeys = async (isWanted: (desk: number) => boolean) =>
  (await keyValueStore.keys()).filter(key => key.startsWith(PREFIX) && isWanted(deskOf(key)));

/** Brings back what was written, each text to its writer. */
export function restoring(texts: KeptText[]): PlainAction[] {
  const writers = new Set(texts.map(({draft}) => draft.userId));
  return [...writers].map(userId =>
    action('RESTORE_DRAFTS', {userId: userId ?? '', texts: texts.filter(({draft}) => draft.userId === userId)}),
  );
}

export const isSame = (one: KeptText | undefined, other: KeptText) =>
  one !== undefined && (['draft', 'article', 'feed', 'review'] as const).every(part => one[part] === other[part]);
