import {List} from 'immutable';
import type {ArticleReport} from '@/packages/common/contract/feeds';
import {memoized} from '@/packages/common/memoized';
import {plain} from '@/packages/common/plain';
import type {RootState} from '@/packages/common/state';
import {activeUserId} from '@/packages/user/selectors/session';
import {draftsIn, draftWithId} from '../../feed/drafts';
import {feedBaseInfoById, feedDisplayInfoById, feedDraftDetailInfoById} from '../../feed/selectors';
import {getGroupFeedApplyStatus} from '../../group/selectors/managed';
import {type FeedBankSearch, feedBankSearchKey, userFeedsKey} from '../keys/joinKey';
import {isFeedAvailable} from '../keys/rows';

export const FEEDLIST_REDUCER_KEY = 'feedList';

type Ids = List<string>;
type FeedDisplay = ReturnType<typeof feedDisplayInfoById>;
type FeedBase = ReturnType<typeof feedBaseInfoById>;
type DraftDetail = ReturnType<typeof feedDraftDetailInfoById>;

const NO_IDS: Ids = List();

type KeyedList = 'tagFeeds' | 'userFeeds' | 'userFavFeeds' | 'privacyFeeds' | 'homeworkFeeds';

/** The feeds of a list as its rows show them, without deleted feeds. */
const displayedFeeds = memoized((state, list: KeyedList, key: string): readonly FeedDisplay[] =>
  (state[FEEDLIST_REDUCER_KEY]?.[list].get(key) ?? NO_IDS)
    .toArray()
    .filter(id => isFeedAvailable(state, id))
    .map(id => feedDisplayInfoById(state, id)),
);

export const getTagFeeds = (state: RootState, tag: string) => displayedFeeds(state, 'tagFeeds', tag);
export const getUserFeeds = (state: RootState, userId: string, feedType?: string) =>
  displayedFeeds(state, 'userFeeds', userFeedsKey(userId, feedType));
export const getUserFavFeeds = (state: RootState, userId: string) => displayedFeeds(state, 'userFavFeeds', userId);
export const getPrivacyFeeds = (state: RootState, userId: string) => displayedFeeds(state, 'privacyFeeds', userId);
export const getUserHomeworkFeeds = (state: RootState, userId: string) =>
  displayedFeeds(state, 'homeworkFeeds', userId);

/**
 * The current user's drafts; [] for any other user. A refresh replaces the stored list by the backend's, which lacks
 * drafts that were never sent. These are added from `draftById`, at the top.
 */
export const getUserFeedDrafts = memoized((state, userId: string): readonly DraftDetail[] => {
  if (userId !== activeUserId(state)) return [];
  const {draftById} = state.feed;
  // the saved list may contain drafts that were published or deleted since
  const listed = (state[FEEDLIST_REDUCER_KEY]?.drafts.get(userId) ?? NO_IDS).filter(id => draftWithId(draftById, id));
  const unsent = draftsIn(draftById)
    .filter((draft, id) => !draft.syncFlag && draft.userId === userId && !listed.includes(id))
    .sortBy(draft => -(draft.updatedAt ?? 0))
    .keySeq()
    .toArray();
  return (
    [...unsent, ...listed]
      .map(id => feedDraftDetailInfoById(state, id))
      // a review with stars but no text has nothing to show in a row
      .filter(({draftType, content}) => draftType !== 'review' || content)
  );
});

/** The feeds that have a title and aren't deleted, filtered by a text in the title or abstract. */
const searchFeeds = (state: RootState, ids: Ids, searchText = ''): FeedBase[] =>
  ids
    .toArray()
    .filter(id => isFeedAvailable(state, id))
    .map(id => feedBaseInfoById(state, id))
    .filter(({title, abstract}) => title && (title.includes(searchText) || abstract?.includes(searchText)));

export interface ContributionRow {
  feed: FeedBase;
  applyStatus?: string;
}

export const getUserFeedsForContribution = memoized(
  (state, userId: string, groupId: string, feedType?: string, searchText?: string): readonly ContributionRow[] => {
    const ids = state[FEEDLIST_REDUCER_KEY]?.userFeeds.get(userFeedsKey(userId, feedType)) ?? NO_IDS;
    return searchFeeds(state, ids, searchText).map(feed => ({
      feed,
      applyStatus: getGroupFeedApplyStatus(state, groupId, feed.id),
    }));
  },
);

export interface FoundFeed {
  feed: FeedBase;
  creator: FeedBase['creator'];
}

const findFeeds = (state: RootState, ids: Ids = NO_IDS, searchText?: string): readonly FoundFeed[] =>
  searchFeeds(state, ids, searchText).map(feed => ({feed, creator: feed.creator}));

export const getFeedsForHomeworkSubmit = memoized((state, dataType: string, searchText?: string) =>
  findFeeds(state, state[FEEDLIST_REDUCER_KEY]?.homeworkSearchFeeds.get(dataType), searchText),
);

export const getFeedBankSearchDatas = memoized((state, search: FeedBankSearch) =>
  findFeeds(state, state[FEEDLIST_REDUCER_KEY]?.feedBankSearchDatas.get(feedBankSearchKey(search))),
);

/** The reports about the article for which they were fetched last. */
export const getFeedRatouts = (state: RootState): readonly Partial<ArticleReport>[] =>
  plain(state[FEEDLIST_REDUCER_KEY]?.feedRatouts ?? NO_IDS);
