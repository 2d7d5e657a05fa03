import {List} from 'immutable';
import type {ActionPayloads, Handlers} from '@/packages/common/actions';
import {RECOMMENDED_STATUS_TYPE} from '@/packages/common/contract/contributions';
import type {ApplyStatus} from '@/packages/common/contract/feedShapes';
import type {FeedState} from '../records/feed/FeedState';
import {mergeListAndArray, processList, withoutValues} from '../utils/listHelpers';
import {changeRecord, compact, setFields} from './changes';

const applyStatuses: Record<ActionPayloads['APPROVE_APPLY']['operType'], ApplyStatus> = {
  APPROVE: 'approved',
  REJECT: 'rejected',
};

/** Stores whether a user has a permission for a feed. */
function setPermission(
  state: FeedState,
  table: 'feedRelaGroupEditors' | 'feedRelaGroupRecords',
  feedId?: string,
  userId?: string,
  has?: boolean,
): FeedState {
  if (!feedId || !userId) return state;
  const users = state[table].get(feedId);
  const next = has ? processList(users, userId) : withoutValues(users, [userId]);
  return next === users ? state : state.set(table, state[table].set(feedId, next));
}

/** Handles contributions of feeds to groups, their state, and the users' permissions for feeds. */
export const contributionHandlers: Handlers<FeedState> = {
  ADD_FEED_CONTRIBUTE_GROUPS: (state, {feedId, contributeRecords}) =>
    changeRecord(state, 'feedById', feedId, feed =>
      setFields(feed, {contributeRecords: List(compact(contributeRecords))}),
    ),

  REMOVE_FEED_CONTRIBUTE_RECORD: (state, {feedId, groupId}) =>
    changeRecord(state, 'feedById', feedId, feed =>
      setFields(feed, {contributeRecords: feed.contributeRecords.filter(record => record.groupId !== groupId)}),
    ),

  ADD_POSTED_GROUPS: (state, {feedId, groupIds}) =>
    changeRecord(state, 'feedById', feedId, feed =>
      feed.set('postedGroups', mergeListAndArray(feed.postedGroups, groupIds)),
    ),

  REMOVE_POSTED_GROUPS: (state, {feedId, groupIds}) =>
    changeRecord(state, 'feedById', feedId, feed =>
      feed.set('postedGroups', withoutValues(feed.postedGroups, groupIds)),
    ),

  UPDATE_FEED_RELA_GROUP_EDITORS: (state, {feedId, userId, hasWriteReviewPerm}) =>
    setPermission(state, 'feedRelaGroupEditors', feedId, userId, hasWriteReviewPerm),

  UPDATE_FEED_RELA_GROUP_RECORDS: (state, {feedId, userId, hasGroupRecordPermission}) =>
    setPermission(state, 'feedRelaGroupRecords', feedId, userId, hasGroupRecordPermission),

  UPDATE_SOCIAL_STATUS_METADATA: (state, {metadataId, statusId, props}) =>
    changeRecord(
      state,
      'statusMetadataById',
      metadataId ?? state.statusById.get(statusId ?? '')?.metadataId,
      metadata => setFields(metadata, props ?? {}),
    ),

  UPDATE_SOCIAL_STATUS_METADATA_TYPE(state, {metadataId, type, recommendMsg}) {
    if (!type || !state.statusMetadataById.get(metadataId ?? '')?.statusType) return state;
    return changeRecord(state, 'statusMetadataById', metadataId, metadata => {
      const kinds = String(metadata.statusType).split(',');
      const isRecommended = type === 'recommend';
      return setFields(metadata, {
        statusType: (isRecommended
          ? [...kinds, RECOMMENDED_STATUS_TYPE]
          : kinds.filter(kind => kind !== RECOMMENDED_STATUS_TYPE)
        ).join(','),
        recommendMsg: recommendMsg || (isRecommended ? metadata.recommendMsg : ''),
      });
    });
  },

  APPROVE_APPLY: (state, {statusId, operType}) =>
    changeRecord(state, 'statusMetadataById', state.statusById.get(statusId)?.metadataId, metadata =>
      metadata.set('applyStatus', applyStatuses[operType] ?? 'approving'),
    ),
};
