import {timeOf} from '@/packages/common/dateFormat';
import type {Sent} from '../records/feed/Draft';

/** What this device knows of a text that its writer is at. */
export interface TextHere {
  /** See `wordsOf`. */
  words: string;
  /** The backend's draft says the same. */
  isSaved?: boolean;
  /** The backend has never named it. */
  isNew?: boolean;
  /** The draft that these words go on from. */
  savedAt?: string;
  /** The article that they go on from. */
  publishedId?: string;
  /** Went out, and wasn't answered. */
  sent?: Sent;
  /** Another text waits beside it for its writer's choice. */
  hasRival?: boolean;
}

interface DraftThere {
  words: string;
  savedAt?: string;
}

/** What the backend said of it a moment ago; what it doesn't hold is absent. */
export interface TextThere {
  draft?: DraftThere;
  /** An emptied one has no words, and stands against nothing. */
  article?: {id?: string; words: string};
}

export type Step =
  | 'nothing'
  /** Nobody here knows what the backend holds. */
  | 'ask'
  | 'send'
  /** Its writer chooses between two texts. */
  | 'choose'
  /** An article says the same: the draft has done its work. */
  | 'end';

/** Whether a draft of the backend says what this text neither says nor goes on from. */
export const isRival = ({words, savedAt, sent}: TextHere, there: DraftThere) =>
  !(timeOf(there.savedAt) <= timeOf(savedAt)) && ![words, sent?.words].includes(there.words);

/** What happens next with a text, of which its writer wants a draft or an article. */
export function nextStep(here: TextHere | undefined, there?: TextThere, wanted: Sent['as'] = 'draft'): Step {
  if (!here?.words.trim()) return 'nothing';
  const {words, sent, publishedId} = here;
  if (wanted === 'draft' && here.isSaved && !sent) return 'nothing';
  // whoever publishes has asked what stands against it now
  if (here.hasRival && wanted === 'draft') return 'choose';
  if (!there) return here.isNew && !sent ? 'send' : 'ask';
  const {draft, article} = there;
  // by another device, or by a call whose answer was lost
  const isPublished = article !== undefined && article.words !== '' && article.id !== publishedId;
  // whoever publishes chose its places anew
  if (isPublished && article.words === words && wanted === 'draft') return 'end';
  if (draft && isRival(here, draft)) return 'choose';
  // beside its draft an article may be another one until the draft takes its place
  const isAtStake = isPublished && (!draft || wanted === 'article');
  return isAtStake && ![words, sent?.words].includes(article.words) ? 'choose' : 'send';
}
