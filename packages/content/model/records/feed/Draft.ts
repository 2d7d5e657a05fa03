import {Record} from 'immutable';
import {props} from '@/packages/common/fields';
import {
  array,
  count,
  flag,
  id,
  maybe,
  number,
  object,
  oneOf,
  or,
  text,
  texts,
  time,
  words,
} from '@/packages/common/kinds';
import {mention} from './fields';

/** What went out to the backend and wasn't answered: nobody knows whether it is there. */
export interface Sent {
  as: 'draft' | 'article';
  /** See `wordsOf`. */
  words: string;
  /** When it went out, in milliseconds, until its call has ended: a run that ends leaves one on its way. */
  at?: number;
}

/** The published words over which a kept review may go without a question. */
interface KnownWords {
  /** From which it goes on. */
  published?: string;
  /** Which went out last: the answer may have been lost. */
  sent?: string;
}

/** Where a picture goes. */
export type PicturePlace = 'cover' | 'text';

/** A picture is being picked; the system may end the application meanwhile. */
interface AwaitedPicture {
  place: PicturePlace;
  /** In milliseconds. */
  since: number;
}

export const DraftProps = props({
  /** The id of the feed or review that is being written; the backend's first answer changes it. */
  draftId: id,
  /** Names the text for life, on this device. */
  textId: id,
  /** On all devices; without it they know the text by its `textId`. */
  name: text,
  draftType: oneOf('feed', 'review'),
  /** "update" while a published text is being changed. */
  parentOperType: oneOf('create', 'update'),
  /** The entry on the backend; deleting the draft there needs it. */
  statusId: id,
  feedId: id,
  articleId: id,
  /** False while there are changes that the backend doesn't have. */
  syncFlag: flag,
  /** True while the feed isn't on the server yet. */
  isLocalFeed: or(flag, true),
  /** In milliseconds. Every change has another one. */
  updatedAt: number,
  /** The draft that this text goes on from: when the backend saved it, by its own clock. */
  savedAt: time,
  /** The published article that it goes on from. */
  publishedId: id,
  sent: maybe(object<Sent>({as: or(oneOf('draft', 'article'), 'draft'), words, at: number})),
  awaits: maybe(object<AwaitedPicture>({place: or(oneOf<PicturePlace>('cover', 'text'), 'text'), since: count})),
  /** Where the writer saw it stand, and where his publishes were to bring it: see `Chosen`. */
  knownTags: maybe(array(texts)),
  /** Who is mentioned in a review; whom the published one mentions, that one tells. */
  atUsers: maybe(array(mention)),
  knownWords: maybe(object<KnownWords>({published: text, sent: text})),
  userId: id,
});

export type DraftFields = typeof DraftProps;

export class Draft extends Record(DraftProps, 'DraftRecord') {}

export const DraftRecord = Draft;
