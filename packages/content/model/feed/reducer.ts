import {createReducer, type Handlers, type Reducer} from '@/packages/common/actions';
import '../actionTypes/feed';
import '../actionTypes/shared';
import {type Feed, FeedRecordProps} from '../records/feed/Feed';
import {FeedState} from '../records/feed/FeedState';
import {fieldsOf} from '../records/feed/fields';
import {transformObject} from '../utils/listHelpers';
import {changeRecord, type FieldValues, setFields} from './changes';
import {confirmedDraftHandlers} from './confirmedDrafts';
import {contributionHandlers} from './contributions';
import {detailHandlers} from './details';
import {FEED_REDUCER_KEY} from './key';
import {listHandlers} from './listHandlers';
import {localDraftHandlers} from './localDrafts';
import {publishingHandlers} from './publishing';
import {restoreFeeds} from './restore';
import {serverDraftHandlers} from './serverDrafts';
import {socialHandlers} from './social';
import {storedDraftHandlers} from './storedDrafts';
import {handleAccountChange, reduceForAuthor} from './unsent';

declare module '@/packages/common/state' {
  interface RootState {
    feed: FeedState;
  }
}

const attributeHandlers: Handlers<FeedState> = {
  UPDATE_FEED_ATTRS_SUCCESS: (state, {feedId, attrs}) =>
    changeRecord(state, 'feedById', feedId, feed => setFields(feed, transformObject(attrs, FeedRecordProps))),

  UPDATE_FEED_TAGS: (state, {feedId, tags, ctrbTags}) =>
    changeRecord(state, 'feedById', feedId, feed =>
      setFields(feed, {
        ...(tags && fieldsOf({tags} satisfies FieldValues<Feed>, FeedRecordProps)),
        ...fieldsOf({ctrbTags} satisfies FieldValues<Feed>, FeedRecordProps),
      }),
    ),
};

const writingHandlers: Handlers<FeedState> = {
  ...localDraftHandlers,
  ...confirmedDraftHandlers,
  ...serverDraftHandlers,
  ...storedDraftHandlers,
  ...publishingHandlers,
};

const reducer = createReducer<FeedState>(() => new FeedState(), {
  ...listHandlers,
  ...writingHandlers,
  ...detailHandlers,
  ...contributionHandlers,
  ...socialHandlers,
  ...attributeHandlers,
  REHYDRATE: (state, restored) => restoreFeeds(state, restored?.[FEED_REDUCER_KEY]),
  // the user has agreed to lose his own drafts, not those of other users
  WEXA_APP_RESET: (state, _, {rootState}) =>
    new FeedState({unsent: state.unsent.remove(rootState?.feed?.writer ?? '')}),
});

/** An action about a text changes the texts of its author (`userId`), even if another user is signed in. */
export const feedReducer: Reducer<FeedState> = (state, given) => {
  const writer = Object.hasOwn(writingHandlers, given.type) && given.payload?.userId;
  return state && writer && writer !== state.writer
    ? reduceForAuthor(state, writer, texts => reducer(texts, given))
    : reducer(state, given);
};
feedReducer.ownership = handleAccountChange;
