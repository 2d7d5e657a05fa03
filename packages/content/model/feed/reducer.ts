import {createReducer, type Handlers} from '@/packages/common/actions';
import '../actionTypes/feed';
import '../actionTypes/shared';
import {FeedRecordProps} from '../records/feed/Feed';
import {FeedState} from '../records/feed/FeedState';
import {fieldsOf} from '../records/feed/fields';
import {transformObject} from '../utils/listHelpers';
import {edit, setFields} from './changes';
import {contributionHandlers} from './contributions';
import {detailHandlers} from './details';
import {FEED_REDUCER_KEY} from './key';
import {listHandlers} from './listHandlers';
import {localDraftHandlers} from './localDrafts';
import {publishingHandlers} from './publishing';
import {restoreFeeds} from './restore';
import {savedDraftHandlers} from './savedDrafts';
import {serverDraftHandlers} from './serverDrafts';
import {socialHandlers} from './social';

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
      setFields(feed, {...(tags && fieldsOf({tags}, FeedRecordProps)), ...fieldsOf({ctrbTags}, FeedRecordProps)}),
    ),
};

export const feedReducer = createReducer<FeedState>(() => new FeedState(), {
  ...listHandlers,
  ...localDraftHandlers,
  ...savedDraftHandlers,
  ...serverDraftHandlers,
  ...publishingHandlers,
  ...detailHandlers,
  ...contributionHandlers,
  ...socialHandlers,
  ...attributeHandlers,
  REHYDRATE: (state, restored) => restoreFeeds(state, restored?.[FEED_REDUCER_KEY]),
  WEXA_APP_RESET: () => new FeedState(),
});
