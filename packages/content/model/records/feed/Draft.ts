import {Record} from 'immutable';
import {props} from '@/packages/common/fields';
import {
  array,
  count,
  flag,
  id,
  number,
  object,
  oneOf,
  optional,
  text,
  textOrEmpty,
  texts,
  time,
  withDefault,
} from '@/packages/common/schemas';
import {mention} from './fields';

/** A text that was sent to the backend without a response. It may have arrived or not. */
export interface SentText {
  as: 'draft' | 'article';
  /** The title, content and cover as one string, made by `comparableText`. */
  words: string;
  /**
   * When the text was sent, in milliseconds. Removed when the request has ended, so if it is set at the app start, the
   * request may still arrive.
   */
  at?: number;
}

/** The published texts of a review that its draft may replace without asking the author. */
interface KnownWords {
  /** The text on which the draft is based. */
  published?: string;
  /** The text that was sent last. It may be published, even if the response was lost. */
  sent?: string;
}

/** Where a picture is inserted. */
export type PicturePlace = 'cover' | 'text';

/** Stored while the user picks a picture, because the system may end the app meanwhile. */
interface AwaitedPicture {
  place: PicturePlace;
  /** In milliseconds. */
  since: number;
}

export const DraftProps = props({
  /** The id of the feed or review. The backend's first response replaces it. */
  draftId: id,
  /** Identifies the text on this device, and never changes. */
  textId: id,
  /** Identifies the text on all devices. If missing, `textId` does. */
  name: text,
  draftType: oneOf('feed', 'review'),
  /** "update" while a published text is being changed. */
  parentOperType: oneOf('create', 'update'),
  /** The id of the draft's status at the backend, which is needed to delete the draft there. */
  statusId: id,
  feedId: id,
  articleId: id,
  /** False while there are changes that the backend doesn't have. */
  syncFlag: flag,
  /** True until the backend has the feed. */
  isLocalFeed: withDefault(flag, true),
  /** In milliseconds. Different for each change. */
  updatedAt: number,
  /** The draft on which this text is based: the time when the backend saved it, by the backend's clock. */
  savedAt: time,
  /** The id of the published article on which this text is based. */
  publishedId: id,
  sent: optional(
    object<SentText>({as: withDefault(oneOf('draft', 'article'), 'draft'), words: textOrEmpty, at: number}),
  ),
  awaits: optional(
    object<AwaitedPicture>({place: withDefault(oneOf<PicturePlace>('cover', 'text'), 'text'), since: count}),
  ),
  /** The target groups that the author has seen, and those that he has sent: see `ChosenTargets`. */
  knownTags: optional(array(texts)),
  /**
   * The tags and target groups that this device has last received from another device, and all that it has sent since,
   * each as a string made by `comparableTargets`. If the backend has others, another device has chosen them.
   */
  knownTargets: optional(texts),
  /** The users mentioned in the draft of a review. Those of the published review are in `Review`. */
  atUsers: optional(array(mention)),
  knownWords: optional(object<KnownWords>({published: text, sent: text})),
  userId: id,
});

export type DraftFields = typeof DraftProps;

export class Draft extends Record(DraftProps, 'DraftRecord') {}

export const DraftRecord = Draft;
