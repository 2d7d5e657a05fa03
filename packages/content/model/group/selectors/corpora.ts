import type {List} from 'immutable';
import {memoized} from '@/packages/common/memoized';
import {plain} from '@/packages/common/plain';
import type {RootState} from '@/packages/common/state';
import type {UserInfoFields} from '@/packages/user/records/UserInfo';
import {userDetailById, userInfoById} from '@/packages/user/selectors/session';
import type {CorpusRef} from '../../actionTypes/group';
import {feedBaseInfoById} from '../../feed/selectors';
import type {FeedBaseInfo} from '../../feed/views';
import type {Feed} from '../../records/feed/Feed';
import type {Status, StatusMetadataFields} from '../../records/feed/Status';
import {sortStatusList} from '../../utils/statusListSort';
import {corpusKey, groupHomeworkKey} from '../keys';
import type {GroupInfo} from './groups';
import {groupSlice, NO_IDS} from './slice';
import {groupOfStatus, metadataOfStatus, statusesWithFeeds} from './statusParts';

export interface CorpusFeedRow {
  statusId?: string;
  createdAt?: string;
  group?: GroupInfo;
  metadata?: StatusMetadataFields;
  score?: number;
  feed: FeedBaseInfo & {penName?: string};
  creator: UserInfoFields & {school?: string};
}

function corpusRow(state: RootState, status: Status, {id, creatorId = ''}: Feed): CorpusFeedRow {
  const info = feedBaseInfoById(state, id);
  const group = groupOfStatus(state, status);
  const metadata = metadataOfStatus(state, status);
  const penName = groupSlice(state)
    .groupUserPenNames.get(status.group ?? '')
    ?.get(creatorId);
  const creator = plain<UserInfoFields>(userInfoById(state, creatorId));
  const {school} = userDetailById(state, creatorId);
  return {
    statusId: status.id,
    createdAt: status.createdAt,
    group,
    metadata,
    score: metadata?.score,
    feed: {...info, penName},
    creator: {...creator, school},
  };
}

interface Order {
  markup?: number;
  sortBy?: string;
  sortOrder?: string;
}

const corpusFeeds = <P extends Order>(idsOf: (state: RootState, params: P) => List<string> | undefined) =>
  memoized((state, params: P): CorpusFeedRow[] => {
    const rows = statusesWithFeeds(state, idsOf(state, params) ?? NO_IDS).map(({status, feed}) =>
      corpusRow(state, status, feed),
    );
    return params.sortBy ? sortStatusList(rows, params.sortBy, params.sortOrder) : rows;
  });

const idsAt = (state: RootState, corpus: CorpusRef, markup?: number) =>
  groupSlice(state).corpusSocialStatus.get(corpusKey(corpus, markup));

type Week = Required<Pick<CorpusRef, 'groupId' | 'year' | 'month' | 'week'>>;

export const getWeeklyCorpusFeeds = corpusFeeds((state, {groupId, year, month, week, markup}: Week & Order) =>
  idsAt(state, {corpusType: 'weekly', groupId, year, month, week}, markup),
);

export const getTopicCorpusFeeds = corpusFeeds((state, {corpusId, markup}: {corpusId: string} & Order) =>
  idsAt(state, {corpusType: 'topic', corpusId}, markup),
);

export const getGroupHomeworkFeeds = corpusFeeds((state, {groupId, markup}: {groupId: string} & Order) =>
  groupSlice(state).groupHomeworkFeeds.get(groupHomeworkKey(groupId, markup)),
);

export interface HomeworkRow {
  statusId?: string;
  createdAt?: string;
  feed: FeedBaseInfo;
  metadata?: StatusMetadataFields;
}

const homeworkOf = (state: RootState, groupId: string, userId: string) =>
  groupSlice(state).userGroupHomeworkFeeds.get(groupId)?.get(userId) ?? NO_IDS;

export const getUserGroupHomeworkFeeds = memoized((state, groupId: string, userId: string): HomeworkRow[] =>
  statusesWithFeeds(state, homeworkOf(state, groupId, userId)).map(({status, feed}) => ({
    statusId: status.id,
    createdAt: status.createdAt,
    feed: feedBaseInfoById(state, feed.id),
    metadata: metadataOfStatus(state, status),
  })),
);
