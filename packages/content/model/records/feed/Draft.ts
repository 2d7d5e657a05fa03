import {Record} from 'immutable';

const absent = undefined as string | undefined;

export const DraftProps = {
  /** The id of the feed or review that is being written. */
  draftId: absent,
  draftType: undefined as 'feed' | 'review' | undefined,
  /** "update" while a published text is being changed. */
  parentOperType: undefined as 'create' | 'update' | undefined,
  /** The entry on the backend; deleting the draft there needs it. */
  statusId: absent,
  feedId: absent,
  articleId: absent,
  /** False while there are changes that the backend doesn't have. */
  syncFlag: false,
  /** True while the feed isn't on the server yet. */
  isLocalFeed: true,
  /** In milliseconds. */
  updatedAt: undefined as number | undefined,
  userId: absent,
};

export type DraftFields = typeof DraftProps;

export class Draft extends Record(DraftProps, 'DraftRecord') {}

export const DraftRecord = Draft;
