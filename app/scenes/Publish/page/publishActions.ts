import {setAwaitedPicture} from '@/app/services/awaitedPictures';
import {draftOfText} from '@/app/services/textCalls';
import {deleteClearedDraft, publishText, saveText, storeText} from '@/app/services/textWorker';
import type {Thunk} from '@/packages/common/actions';
import {type FeedDraftDetail, feedDraftDetailInfoById} from '@/packages/content/model/feed/draftViews';
import type {BaseVersion} from '@/packages/content/model/feed/localDrafts';
import {articleById, feedById} from '@/packages/content/model/feed/lookups';
import type {Draft} from '@/packages/content/model/records/feed/Draft';
import type {PublishArticleProps} from './publishPage';

/** The draft of a text. Undefined if there is none, or if its author isn't signed in. */
const storedDraft =
  (textId: string): Thunk<Draft | undefined> =>
  (_dispatch, getState) =>
    draftOfText(getState(), textId);

/** The draft of a text, with its title, content and cover. */
const storedText =
  (textId: string): Thunk<FeedDraftDetail> =>
  (_dispatch, getState) =>
    feedDraftDetailInfoById(getState(), draftOfText(getState(), textId)?.draftId);

/** Identifies the stored version of a published article, on which new changes to the article are based. */
const versionOf =
  ({feedId, articleId}: Pick<PublishArticleProps, 'feedId' | 'articleId'>): Thunk<BaseVersion> =>
  (_dispatch, getState) => ({
    savedAt: articleById(getState(), articleId).updatedAt,
    publishedId: feedById(getState(), feedId).articleId,
  });

/** The groups that show an article, as far as this device knows. */
const ctrbTagsOf =
  (feedId?: string): Thunk<string[]> =>
  (_dispatch, getState) =>
    feedById(getState(), feedId).ctrbTags;

/** Actions that the publish page needs in addition to those of `PublishContainer`. */
export const publishActions = {
  setAwaitedPicture,
  deleteClearedDraft,
  storedDraft,
  storedText,
  storeText,
  ctrbTagsOf,
  publishText,
  saveText,
  versionOf,
};
