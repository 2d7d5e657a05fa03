import {PERSIST_KEY_PREFIX} from '@/app/environment';
import {keyValueStore} from '@/app/platform/keyValueStore';
import {action, type PlainAction} from '@/packages/common/actions';
import {generateUUID} from '@/packages/common/ids';
import {isObject} from '@/packages/common/schemas';
import {comparableText} from '@/packages/content/model/feed/drafts';

// Migration: earlier versions saved drafts in the feed slice, and a record of each text that was open. Both are
// converted once.
const PREFIX = `${PERSIST_KEY_PREFIX}openText:`;
const MARK = `${PERSIST_KEY_PREFIX}draftsApart`;

interface OpenText {
  id: string;
  writer: string;
  params: {[field: string]: any; feedId: string};
  keptAt?: number;
  sent?: {title?: string; content?: string};
  /** The text was also saved as a draft, which is restored instead. */
  isKept?: boolean;
}

function read(record: string | undefined): OpenText[] {
  try {
    const text: unknown = JSON.parse(record ?? '');
    return isObject(text) && isObject(text.params) ? [text as unknown as OpenText] : [];
  } catch {
    return [];
  }
}

function restoreDraft({id: textId, writer: userId, params, sent}: OpenText): PlainAction {
  const {feedId, operType, isLocalFeed = true, statusId, savedAt, images, ...written} = params;
  const {articleId = generateUUID(), ...text} = written;
  const cover = Array.isArray(images) ? images[0] : undefined;
  const draft = {
    ...{draftId: feedId, textId, draftType: 'feed' as const, parentOperType: operType, feedId, articleId, userId},
    ...{statusId, syncFlag: false, isLocalFeed, savedAt, updatedAt: Date.now()},
    ...(sent && {sent: {as: 'draft' as const, words: comparableText({...sent, cover})}}),
  };
  const feed = operType === 'create' ? {...text, cover, id: feedId, creatorId: userId} : undefined;
  return action('RESTORE_DRAFTS', {userId, texts: [{draft, article: {...text, cover, id: articleId}, feed}]});
}

/** Reads what an earlier version saved; `names` are all storage keys. Undefined after the migration. */
export async function legacyDrafts(names: string[]) {
  if (names.includes(MARK)) return undefined;
  const keys = names.filter(key => key.startsWith(PREFIX));
  const records = await Promise.all(keys.map(async key => read(await keyValueStore.get(key).catch(() => undefined))));
  const newest = records.flat().sort((one, other) => (other.keptAt ?? 0) - (one.keptAt ?? 0));
  return {
    /**
     * Actions that restore the open texts. Dispatch them before the feed slice is restored: the older drafts in that
     * slice don't replace newer ones.
     */
    restoreActions: newest.filter(({isKept}) => !isKept).map(restoreDraft),
    /**
     * Marks the migration as done and deletes the old records. Call it when every draft has its own key. Returns false
     * on a full device.
     */
    async endMigration(): Promise<boolean> {
      try {
        await keyValueStore.set(MARK, '1');
        await keyValueStore.remove(keys);
        return true;
      } catch {
        return false;
      }
    },
  };
}
