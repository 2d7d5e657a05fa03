import {awaitPicture} from '@/app/services/awaitedPictures';
import {draftOfText} from '@/app/services/textCalls';
import {emptyText, keepText, publishText, saveText} from '@/app/services/textWorker';
import type {Thunk} from '@/packages/common/actions';
import {type FeedDraftDetail, feedDraftDetailInfoById} from '@/packages/content/model/feed/draftViews';
import type {TextVersion} from '@/packages/content/model/feed/localDrafts';
import {articleById, feedById} from '@/packages/content/model/feed/lookups';
import type {Draft} from '@/packages/content/model/records/feed/Draft';
import type {PublishArticleProps} from './publishPage';

/** The draft of a text, if there is one and its writer is here. */
const heldDraft =
  (textId: string): Thunk<Draft | undefined> =>
  (_dispatch, getState) =>
    draftOfText(getState(), textId);

/** The same with its words. */
const heldText =
  (textId: string): Thunk<FeedDraftDetail> =>
  (_dispatch, getState) =>
    feedDraftDetailInfoById(getState(), draftOfText(getState(), textId)?.draftId);

/** What a text that came from the page of its article goes on from. */
const versionOf =
  ({feedId, articleId}: Pick<PublishArticleProps, 'feedId' | 'articleId'>): Thunk<TextVersion> =>
  (_dispatch, getState) => ({
    savedAt: articleById(getState(), articleId).updatedAt,
    publishedId: feedById(getState(), feedId).articleId,
  });

/** Where an article stands, as far as this device knows. */
const placesOf =
  (feedId?: string): Thunk<string[]> =>
  (_dispatch, getState) =>
    feedById(getState(), feedId).ctrbTags;

/** What the publish page needs beside the actions for content. */
export const publishActions = {
  awaitPicture,
  emptyText,
  heldDraft,
  heldText,
  keepText,
  placesOf,
  publishText,
  saveText,
  versionOf,
};
