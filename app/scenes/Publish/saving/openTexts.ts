import {PERSIST_KEY_PREFIX} from '@/app/environment';
import {keyValueStore} from '@/app/platform/keyValueStore';
import type {DraftParams} from '@/packages/content/actions/feedDrafts';

/** A text that somebody is writing, as it is saved. */
export interface OpenText {
  /** Stays the same whatever the backend calls the text. */
  id: string;
  writer: string;
  /** There is a draft of it already. */
  isDraft: boolean;
  params: DraftParams & {feedId: string};
  /** When it was written down last. */
  keptAt?: number;
  /** This went to the backend; until it answers nobody knows whether it is there. */
  sent?: Pick<DraftParams, 'title' | 'content'>;
  /** A draft of this device holds the text; the record is only here for what was `sent`. */
  isKept?: boolean;
}

// not among the page data, which one can clear in the settings
const PREFIX = `${PERSIST_KEY_PREFIX}openText:`;
const keyOf = (id: string) => PREFIX + id;

/** The texts that have a page now, each with its last one; whatever else is found was left behind. */
export const openNow = new Map<string, {mounted: boolean}>();
export const isOpen = ({id, params}: OpenText) => openNow.has(id) || openNow.has(params.feedId);

function read(record?: string): OpenText | undefined {
  try {
    return record ? JSON.parse(record) : undefined;
  } catch {
    return undefined;
  }
}

// a full device may still take the draft itself
const trying = (work: Promise<void>) => work.catch(error => console.warn('The open text was not written', error?.name));

/** Changes the record of a text; one that is gone begins anew with `text`. */
export const changeText = (text: OpenText, changes: (held: OpenText) => Partial<OpenText>) =>
  trying(
    keyValueStore.update(keyOf(text.id), record => {
      const held = read(record) ?? text;
      return JSON.stringify({...held, ...changes(held)});
    }),
  );

/** A small record beside the store, which is too heavy to be written with every word. */
export const keepText = (text: OpenText) =>
  changeText(text, ({sent}) => ({isKept: undefined, ...text, sent, keptAt: Date.now()}));

export const dropText = (id: string) => trying(keyValueStore.remove([keyOf(id)]));

export const readText = async (id: string) => read(await keyValueStore.get(keyOf(id)));

/** What its writer left behind when the application ended or he was signed out, the oldest first. */
export async function textsLeftBy(writer: string): Promise<OpenText[]> {
  const keys = (await keyValueStore.keys()).filter(key => key.startsWith(PREFIX));
  const texts = await Promise.all(keys.map(key => readText(key.slice(PREFIX.length))));
  return texts
    .filter(text => text !== undefined)
    .filter(text => text.writer === writer && !isOpen(text))
    .sort((one, other) => (one.keptAt ?? 0) - (other.keptAt ?? 0));
}
