import {timeOf} from '@/packages/common/dateFormat';
import type {SentText} from '../records/feed/Draft';

/** What this device knows about a text that is being written. */
export interface LocalVersion {
  /** The title, content and cover as one string, made by `comparableText`. */
  words: string;
  /** The backend has saved these words as a draft. */
  isSaved?: boolean;
  /** The backend hasn't returned an id for the text yet. */
  isNew?: boolean;
  /** When the backend saved the draft on which the text is based. */
  savedAt?: string;
  /** The id of the published article on which the text is based. */
  publishedId?: string;
  /** Set if the text was sent and no response has come. */
  sent?: SentText;
  /** There is a conflicting version, and the author hasn't chosen yet. */
  hasConflict?: boolean;
}

interface BackendDraft {
  words: string;
  savedAt?: string;
}

/** The versions of a text that the backend has just returned. A missing `draft` or `article` doesn't exist there. */
export interface BackendVersion {
  draft?: BackendDraft;
  /** `words` is empty if the article's text was deleted. Such an article never causes a conflict. */
  article?: {id?: string; words: string};
}

export type SaveStep =
  | 'nothing'
  /** Ask the backend first which versions it has. */
  | 'ask'
  | 'send'
  /** Let the author choose between two versions. */
  | 'choose'
  /** Delete the draft: its words are published. */
  | 'end';

/**
 * Whether the backend's draft conflicts with a local text: the draft is newer than the one on which the text is based,
 * and its words are neither the text's current words nor the words that were sent last.
 */
export const isConflict = ({words, savedAt, sent}: LocalVersion, backend: BackendDraft) =>
  !(timeOf(backend.savedAt) <= timeOf(savedAt)) && ![words, sent?.words].includes(backend.words);

/** Decides what to do next with a text that is to be saved as a draft or published (`wanted`). */
export function nextStep(
  local: LocalVersion | undefined,
  backend?: BackendVersion,
  wanted: SentText['as'] = 'draft',
): SaveStep {
  if (!local?.words.trim()) return 'nothing';
  const {words, sent, publishedId} = local;
  if (wanted === 'draft' && local.isSaved && !sent) return 'nothing';
  // a known conflict prevents saving; before publishing, the checks below compare the backend's current versions
  if (local.hasConflict && wanted === 'draft') return 'choose';
  if (!backend) return local.isNew && !sent ? 'send' : 'ask';
  const {draft, article} = backend;
  // published by another device, or by a request whose response was lost
  const isPublished = article !== undefined && article.words !== '' && article.id !== publishedId;
  // when publishing, the same words are sent again, because the author may have chosen other groups
  if (isPublished && article.words === words && wanted === 'draft') return 'end';
  if (draft && isConflict(local, draft)) return 'choose';
  // if the backend has a draft, saving changes only that draft: a newer article matters only when publishing
  const mayOverwriteArticle = isPublished && (!draft || wanted === 'article');
  return mayOverwriteArticle && ![words, sent?.words].includes(article.words) ? 'choose' : 'send';
}
