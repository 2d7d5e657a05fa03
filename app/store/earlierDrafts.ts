import {PERSIST_KEY_PREFIX} from '@/app/environment';
import {keyValueStore} from '@/app/platform/keyValueStore';
import {action, type PlainAction} from '@/packages/common/actions';
import {generateUUID} from '@/packages/common/ids';
import {isObject} from '@/packages/common/kinds';
import {wordsOf} from '@/packages/content/model/feed/drafts';

// Earlier versions kept drafts among the saved feeds, and beside them a record of each text that was open. Both are taken
// over once.
const PREFIX = `${PERSIST_KEY_PREFIX}openText:`;
const MARK = `${PERSIST_KEY_PREFIX}draftsApart`;

interface OpenText {
  id: string;
  writer: string;
  params: {[field: string]: any; feedId: string};
  keptAt?: number;
  sent?: {title?: string; content?: string};
  /** A draft held the text. */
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

function restoring({id: textId, writer: userId, params, sent}: OpenText): PlainAction {
  const {feedId, operType, isLocalFeed = true, statusId, savedAt, images, ...written} = params;
  const {articleId = generateUUID(), ...text} = written;
  const cover = Array.isArray(images) ? images[0] : undefined;
  const draft = {
    ...{draftId: feedId, textId, draftType: 'feed' as const, parentOperType: operType, feedId, articleId, userId},
    ...{statusId, syncFlag: false, isLocalFeed, savedAt, updatedAt: Date.now()},
    ...(sent && {sent: {as: 'draft' as const, words: wordsOf({...sent, cover})}}),
  };
  const feed = operType === 'create' ? {...text, cover, id: feedId, creatorId: userId} : undefined;
  return action('RESTORE_DRAFTS', {userId, texts: [{draft, article: {...text, cover, id: articleId}, feed}]});
}

/** What an earlier version left among all that the device keeps; nothing once it was taken over. */
export async function earlierDrafts(names: string[]) {
  if (names.includes(MARK)) return undefined;
  const keys = names.filter(key => key.startsWith(PREFIX));
  const records = await Promise.all(keys.map(async key => read(await keyValueStore.get(key).catch(() => undefined))));
  const newest = records.flat().sort((one, other) => (other.keptAt ?? 0) - (one.keptAt ?? 0));
  return {
    /** Newer than what the saved feeds say, so they come first. */
    texts: newest.filter(({isKept}) => !isKept).map(restoring),
    /** Once all of it has keys of its own; false when the device is full. */
    async end(): Promise<boolean> {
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
