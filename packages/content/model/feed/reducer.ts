import {createReducer, type Handlers, type Reducer} from '@/packages/common/actions';
import '../actionTypes/feed';
import '../actionTypes/shared';
import {type Feed, FeedRecordProps} from '../records/feed/Feed';
import {FeedState} from '../records/feed/FeedState';
import {fieldsOf} from '../records/feed/fields';
import {transformObject} from '../utils/listHelpers';
import {edit, type Naming, setFields} from './changes';
import {confirmedDraftHandlers} from './confirmedDrafts';
import {contributionHandlers} from './contributions';
import {detailHandlers} from './details';
import {keptTextHandlers} from './keptTexts';
import {FEED_REDUCER_KEY} from './key';
import {listHandlers} from './listHandlers';
import {localDraftHandlers} from './localDrafts';
import {publishingHandlers} from './publishing';
import {restoreFeeds} from './restore';
import {serverDraftHandlers} from './serverDrafts';
import {socialHandlers} from './social';
import {changeAccount, reduceElsewhere} from './unsent';

declare module '@/packages/common/state' {
  interface RootState {
    feed: FeedState;
  }
}

const attributeHandlers: Handlers<FeedState> = {
  UPDATE_FEED_ATTRS_SUCCESS: (state, {feedId, attrs}) =>
    edit(state, 'feedById', feedId, feed => setFields(feed, transformObject(attrs, FeedRecordProps))),

  UPDATE_FEED_TAGS: (state, {feedId, tags, ctrbTags}) =>
    edit(state, 'feedById', feedId, feed =>
      setFields(feed, {
        ...(tags && fieldsOf({tags} satisfies Naming<Feed>, FeedRecordProps)),
        ...fieldsOf({ctrbTags} satisfies Naming<Feed>, FeedRecordProps),
      }),
    ),
};

const writingHandlers: Handlers<FeedState> = {
  ...localDraftHandlers,
  ...confirmedDraftHandlers,
  ...serverDraftHandlers,
  ...keptTextHandlers,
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
  // whoever clears the cache was asked about his own drafts only
  WEXA_APP_RESET: (state, _, {rootState}) =>
    new FeedState({unsent: state.unsent.remove(rootState?.feed?.writer ?? '')}),
});

/** What is said of somebody's texts reaches them where they are, and nobody else's. */
export const feedReducer: Reducer<FeedState> = (state, given) => {
  const writer = Object.hasOwn(writingHandlers, given.type) && given.payload?.userId;
  return state && writer && writer !== state.writer
    ? reduceElsewhere(state, writer, texts => reducer(texts, given))
    : reducer(state, given);
};
feedReducer.ownership = changeAccount;
