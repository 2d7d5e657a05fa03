import {memoized} from '@/packages/common/memoized';
import {plain} from '@/packages/common/plain';
import type {RootState} from '@/packages/common/state';
import type {UserDetailFields} from '@/packages/user/records/UserDetail';
import type {UserInfoFields} from '@/packages/user/records/UserInfo';
import {userInfoById} from '@/packages/user/selectors/session';
import {feedDisplayInfoById, statusById, statusDetailById, statusMetadataById} from '../../feed/selectors';
import type {PlainFeed} from '../../feed/views';
import type {Status, StatusFields, StatusMetadataFields} from '../../records/feed/Status';
import {contributeAppliesKey, recommendedAppliesKey, userProcessesKey} from '../keys';
import {type GroupInfo, groupBaseInfoById} from './groups';
import {newestFirst} from './newestFirst';
import {groupSlice, NO_IDS} from './slice';

const processIds = (state: RootState, userId?: string, processType?: string) =>
  groupSlice(state).userProcesses.get(userProcessesKey(userId, processType)) ?? NO_IDS;

/** The requests of a user, newest first. With a group's own account as `userId`, the requests to the group. */
export const getUserProcesses = memoized(
  (state, userId?: string, applyStatus = 'all', processType?: string): ReturnType<typeof statusDetailById>[] =>
    processIds(state, userId, processType)
      .toArray()
      .map(statusId => statusDetailById(state, statusId))
      .sort(newestFirst())
      .filter(detail => detail.id && (applyStatus === 'all' || detail.applyStatus === applyStatus)),
);

export interface ApplicationRow {
  status: StatusFields;
  metadata: StatusMetadataFields;
  approver?: UserInfoFields;
  contributor?: UserInfoFields;
  sourceGroup?: GroupInfo;
  feed: PlainFeed;
  creator: UserInfoFields;
  creatorDetail: UserDetailFields;
  isRecommended: boolean;
}

interface Queue {
  groupId: string;
  applyStatus?: string;
  filterBy?: string;
}

const appliesOf = (state: RootState, {groupId, applyStatus, filterBy}: Queue) =>
  groupSlice(state).contributeApplies.get(contributeAppliesKey(groupId, applyStatus, filterBy)) ?? NO_IDS;

const recommendedIn = (state: RootState, groupId: string) =>
  groupSlice(state).contributeApplies.get(recommendedAppliesKey(groupId)) ?? NO_IDS;

function applicationRow(state: RootState, groupId: string, status: Status): ApplicationRow {
  const metadata = statusMetadataById(state, status.metadataId);
  const userOf = (userId?: string) => (userId ? plain<UserInfoFields>(userInfoById(state, userId)) : undefined);
  const {feed, creator, creatorDetail} = feedDisplayInfoById(state, status.content);
  return {
    status: plain<StatusFields>(status),
    metadata: plain<StatusMetadataFields>(metadata),
    approver: userOf(metadata.approverId),
    contributor: userOf(status.contributor),
    sourceGroup: metadata.sourceGroupId ? groupBaseInfoById(state, metadata.sourceGroupId) : undefined,
    feed,
    creator,
    creatorDetail,
    isRecommended: recommendedIn(state, groupId).includes(status.content as string),
  };
}

/** The requests to contribute to a group, in the state `applyStatus`. */
export const getGroupContributeApplies = memoized((state, queue: Queue): ApplicationRow[] =>
  appliesOf(state, queue)
    .toArray()
    .map(statusId => statusById(state, statusId))
    .filter(({id, metadataId}) => id && statusMetadataById(state, metadataId).id)
    .map(status => applicationRow(state, queue.groupId, status)),
);

/** The state of a user's latest request to join a group. */
export const getUserJoinGroupStatus = memoized((state, userId?: string, groupId?: string): {applyStatus?: string} => {
  const request = processIds(state, userId)
    .toArray()
    .map(statusId => statusById(state, statusId))
    .filter(({id, source, group}) => id && source === userId && group === groupId)
    .sort(newestFirst())[0];
  return {applyStatus: request && statusMetadataById(state, request.metadataId).applyStatus};
});
