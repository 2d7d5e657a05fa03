import {timeOf} from '@/packages/common/dateFormat';
import type {Sent} from '../records/feed/Draft';

/** What this device knows about a text that is being written. */
export interface LocalVersion {
  /** See `comparableText`. */
  words: string;
  /** The backend has saved these words as a draft. */
  isSaved?: boolean;
  /** The backend hasn't returned an id for the text yet. */
  isNew?: boolean;
  /** The draft on which the text is based: the time when the backend saved it. */
  savedAt?: string;
  /** The id of the published article on which the text is based. */
  publishedId?: string;
  /** Set if the text was sent and no response has come. */
  sent?: Sent;
  /** There is a conflicting version, and the author hasn't chosen yet. */
  hasConflict?: boolean;
}

interface BackendDraft {
  words: string;
  savedAt?: string;
}

/** What the backend has just returned for the text. A missing part doesn't exist at the backend. */
export interface BackendVersion {
  draft?: BackendDraft;
  /** `words` is empty if the article's text was deleted. Then there is no conflict with it. */
  article?: {id?: string; words: string};
}

export type Step =
  | 'nothing'
  /** Ask the backend first which versions it has. */
  | 'ask'
  | 'send'
  /** Let the author choose between two versions. */
  | 'choose'
  /** Delete the draft: its words are published. */
  | 'end';

/**
 * Whether the backend's draft conflicts with this text. It does if it is newer than the draft on which the text is
 * based, and has neither the text's current words nor those sent last.
 */
export const isConflict = ({words, savedAt, sent}: LocalVersion, there: BackendDraft) =>
  !(timeOf(there.savedAt) <= timeOf(savedAt)) && ![words, sent?.words].includes(there.words);

/** Decides what to do next with a text that is to be saved as a draft or published (`wanted`). */
export function nextStep(here: LocalVersion | undefined, there?: BackendVersion, wanted: Sent['as'] = 'draft'): Step {
  if (!here?.words.trim()) return 'nothing';
  const {words, sent, publishedId} = here;
  if (wanted === 'draft' && here.isSaved && !sent) return 'nothing';
  // before publishing, conflicts are checked anew below
  if (here.hasConflict && wanted === 'draft') return 'choose';
  if (!there) return here.isNew && !sent ? 'send' : 'ask';
  const {draft, article} = there;
  // published by another device, or by a request whose response was lost
  const isPublished = article !== undefined && article.words !== '' && article.id !== publishedId;
  // the same words may be published again ("article"), because the author may have chosen other groups
  if (isPublished && article.words === words && wanted === 'draft') return 'end';
  if (draft && isConflict(here, draft)) return 'choose';
  // a draft may differ from a newer article, since only publishing it would overwrite that article
  const isAtStake = isPublished && (!draft || wanted === 'article');
  return isAtStake && ![words, sent?.words].includes(article.words) ? 'choose' : 'send';
}
