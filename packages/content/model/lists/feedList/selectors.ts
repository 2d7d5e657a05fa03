import {List} from 'immutable';
import {plain} from '@/packages/common/plain';
import type {RootState} from '@/packages/common/state';
import {draftsIn} from '../../feed/drafts';
import {feedBaseInfoById, feedDisplayInfoById, feedDraftDetailInfoById} from '../../feed/selectors';
import {getGroupFeedApplyStatus} from '../../group/selectors/managed';
import {mergeListAndArray} from '../../utils/listHelpers';
import {remembered} from '../../utils/remembered';
import {userFeedsKey} from '../keys/joinKey';
import {isShown} from '../keys/rows';

export const FEEDLIST_REDUCER_KEY = 'feedList';

type Ids = List<string>;
type FeedDisplay = ReturnType<typeof feedDisplayInfoById>;
type FeedBase = ReturnType<typeof feedBaseInfoById>;
type DraftDetail = ReturnType<typeof feedDraftDetailInfoById>;

const NO_IDS: Ids = List();

const displayed = remembered<FeedDisplay[]>();

/** What a row shows of each feed that is there. */
const display = (state: RootState, ids: Ids = NO_IDS): readonly FeedDisplay[] =>
  displayed(ids, [state.feed, state.user], () =>
    ids
      .toArray()
      .filter(id => isShown(state, id))
      .map(id => feedDisplayInfoById(state, id)),
  );

export const getTagFeeds = (state: RootState, tag: string) =>
  display(state, state[FEEDLIST_REDUCER_KEY]?.tagFeeds.get(tag));

export const getUserFeeds = (state: RootState, userId: string, feedType?: string) =>
  display(state, state[FEEDLIST_REDUCER_KEY]?.userFeeds.get(userFeedsKey(userId, feedType)));

export const getUserFavFeeds = (state: RootState, userId: string) =>
  display(state, state[FEEDLIST_REDUCER_KEY]?.userFavFeeds.get(userId));

export const getPrivacyFeeds = (state: RootState, userId: string) =>
  display(state, state[FEEDLIST_REDUCER_KEY]?.privacyFeeds.get(userId));

export const getUserHomeworkFeeds = (state: RootState, userId: string) =>
  display(state, state[FEEDLIST_REDUCER_KEY]?.homeworkFeeds.get(userId));

const draftLists = remembered<DraftDetail[]>();

/**
 * A user's drafts. The backend's list replaces the stored one and knows nothing of what only this device holds, so
 * drafts that weren't sent yet are listed from where they are kept.
 */
export function getUserFeedDrafts(state: RootState, userId: string): readonly DraftDetail[] {
  const ids = state[FEEDLIST_REDUCER_KEY]?.drafts.get(userId) ?? NO_IDS;
  return draftLists(ids, [state.feed, state.user, userId], () => {
    const unsent = draftsIn(state.feed.draftById)
      .filter(draft => !draft.syncFlag && draft.userId === userId)
      .sortBy(draft => draft.updatedAt ?? 0)
      .keySeq()
      .toArray();
    return mergeListAndArray(ids, unsent)
      .toArray()
      .map(id => feedDraftDetailInfoById(state, id));
  });
}

/** The feeds that have a title and aren't deleted; with a search text those whose title or abstract holds it. */
const search = (state: RootState, ids: Ids, searchText = ''): FeedBase[] =>
  ids
    .toArray()
    .filter(id => isShown(state, id))
    .map(id => feedBaseInfoById(state, id))
    .filter(({title, abstract}) => title && (title.includes(searchText) || abstract?.includes(searchText)));

export interface ContributionRow {
  feed: FeedBase;
  applyStatus?: string;
}

const contributionLists = remembered<ContributionRow[]>();
const contributionRows = remembered<ContributionRow>();

export function getUserFeedsForContribution(
  state: RootState,
  userId: string,
  groupId: string,
  feedType?: string,
  searchText?: string,
): readonly ContributionRow[] {
  const ids = state[FEEDLIST_REDUCER_KEY]?.userFeeds.get(userFeedsKey(userId, feedType)) ?? NO_IDS;
  return contributionLists(ids, [state.feed, state.user, state.group, groupId, searchText], () =>
    search(state, ids, searchText).map(feed => {
      const applyStatus = getGroupFeedApplyStatus(state, groupId, feed.id);
      return contributionRows(feed, [applyStatus], () => ({feed, applyStatus}));
    }),
  );
}

export interface FoundFeed {
  feed: FeedBase;
  creator: FeedBase['creator'];
}

const foundLists = remembered<FoundFeed[]>();
const foundRows = remembered<FoundFeed>();

const find = (state: RootState, ids: Ids = NO_IDS, searchText?: string): readonly FoundFeed[] =>
  foundLists(ids, [state.feed, state.user, searchText], () =>
    search(state, ids, searchText).map(feed => foundRows(feed, [], () => ({feed, creator: feed.creator}))),
  );

export const getFeedsForHomeworkSubmit = (state: RootState, dataType: string, searchText?: string) =>
  find(state, state[FEEDLIST_REDUCER_KEY]?.homeworkSearchFeeds.get(dataType), searchText);

export const getFeedBankSearchDatas = (state: RootState) =>
  find(state, state[FEEDLIST_REDUCER_KEY]?.feedBankSearchDatas);

export const getFeedRatouts = (state: RootState): readonly {[field: string]: any}[] =>
  plain(state[FEEDLIST_REDUCER_KEY]?.feedRatouts ?? NO_IDS);
