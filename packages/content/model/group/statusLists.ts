import type {List} from 'immutable';
import type {Handlers} from '@/packages/common/actions';
import type {GroupState} from '../records/group/GroupState';
import {
  addPageToList,
  itemsOf,
  mergeListAndArrayInTop,
  processList,
  replaceList,
  withoutValues,
} from '../utils/listHelpers';
import {corpusKey, corpusKeyBase, filteredStatusKey, groupHomeworkKey, socialStatusKey, statusRankingKey} from './keys';

type Ids = List<string>;

/** Changes the list of ids at a path in the slice. `change` gets undefined if the list isn't stored yet. */
export const changeIds = (state: GroupState, path: string[], change: (ids: Ids | undefined) => Ids): GroupState =>
  state.updateIn(path, ids => change(ids as Ids | undefined));

export const statusListHandlers: Handlers<GroupState> = {
  ADD_SOCIAL_STATUS: (state, {statusIds, pagingMode, ...inbox}) =>
    changeIds(state, ['socialStatus', socialStatusKey(inbox)], ids =>
      pagingMode === 'pageLoad' ? replaceList(ids, statusIds) : mergeListAndArrayInTop(ids, statusIds),
    ),

  ADD_SOCIAL_FILTER_GROUP_STATUS: (state, {statusIds, pagingMode, ...inbox}) =>
    changeIds(state, ['socialStatus', filteredStatusKey(inbox)], ids => addPageToList(ids, statusIds, pagingMode)),

  DELETE_SOCIAL_STATUS: (state, {userId, isReceiver, statuses, ...given}) => {
    const inboxType = given.inboxType || (isReceiver ? 'default' : 'contributeFeed');
    return itemsOf(statuses).reduce(
      (next, {statusId, feedType}) =>
        changeIds(next, ['socialStatus', socialStatusKey({userId, inboxType, feedType})], ids =>
          withoutValues(ids, [statusId]),
        ),
      state,
    );
  },

  ADD_GROUP_CORPUS_STATUS: (state, {markup, statusIds, pagingMode, ...corpus}) =>
    changeIds(state, ['corpusSocialStatus', corpusKey(corpus, markup)], ids =>
      addPageToList(ids, statusIds, pagingMode),
    ),

  /** Moves the article to the list of its new mark. It also stays in the unfiltered list. */
  UPDATE_GROUP_FEED_MARKUP: (state, {statusId, markup, customMarkup, ...corpus}) => {
    const base = corpusKeyBase(corpus);
    if (!base || !statusId || (!markup && !customMarkup?.length)) return state;
    const target = markup ? corpusKey(corpus, markup) : undefined;
    const next = state.update('corpusSocialStatus', lists =>
      lists.map((ids, key) =>
        key.startsWith(`${base}_`) && key !== target && key !== corpusKey(corpus)
          ? withoutValues(ids, [statusId])
          : ids,
      ),
    );
    return target ? changeIds(next, ['corpusSocialStatus', target], ids => processList(ids, statusId)) : next;
  },

  UPDATE_CORPUS_SOCIAL_DATA: (state, {statusId, markup, ...corpus}) =>
    changeIds(state, ['corpusSocialStatus', corpusKey(corpus, markup)], ids => withoutValues(ids, [statusId])),

  UPDATE_ALL_SOCIAL_DATA: (state, {statusId}) =>
    state.update('corpusSocialStatus', lists =>
      lists.map((ids, key) => (/weekly|corpus/.test(key) ? withoutValues(ids, [statusId]) : ids)),
    ),

  ADD_USER_GROUP_HOMEWORK_FEEDS: (state, {groupId, userId, statusIds, pagingMode}) =>
    changeIds(state, ['userGroupHomeworkFeeds', groupId, userId], ids => addPageToList(ids, statusIds, pagingMode)),

  /** Puts new homework first. An article that is handed in again has the same `statusId`, and is listed only once. */
  ADD_USER_GROUP_HOMEWORK_FEED: (state, {groupId, userId, statusId}) =>
    changeIds(state, ['userGroupHomeworkFeeds', groupId, userId], ids => mergeListAndArrayInTop(ids, [statusId])),

  ADD_GROUP_HOMEWORK_FEEDS: (state, {groupId, markup, statusIds, pagingMode}) =>
    changeIds(state, ['groupHomeworkFeeds', groupHomeworkKey(groupId, markup)], ids =>
      addPageToList(ids, statusIds, pagingMode),
    ),

  SET_GROUP_STATUS_RANK_DATA: (state, {groupId, rule, period, feedIds}) =>
    changeIds(state, ['statusRanking', groupId, statusRankingKey(rule, period)], ids => replaceList(ids, feedIds)),
};
