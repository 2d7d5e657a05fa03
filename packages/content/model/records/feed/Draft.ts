import {Record} from 'immutable';
import {props} from '@/packages/common/fields';
import {flag, id, number, oneOf, or, time} from '@/packages/common/kinds';

export const DraftProps = props({
  /** The id of the feed or review that is being written. */
  draftId: id,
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
  /** In milliseconds. */
  updatedAt: number,
  /** When the backend saved the text that this one goes on from, by its own clock. */
  savedAt: time,
  userId: id,
});

export type DraftFields = typeof DraftProps;

export class Draft extends Record(DraftProps, 'DraftRecord') {}

export const DraftRecord = Draft;
