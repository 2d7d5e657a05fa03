import type {ApplyStatus} from '@/packages/common/contract/feedShapes';
import type {Database, Row} from '../database';
import {sortNewestFirst} from '../paging';

type Status = Row<'Status'>;
type Group = Row<'Group'>;
type Kind = 'applyJoinGroup' | 'applyContribute';

export interface GroupRequest {
  status: Status;
  metadata: Row<'StatusMetadata'>;
}

/** The requests to join a group or to contribute to it, newest first. */
export const requestsTo = (
  db: Database,
  {abstUser}: Group,
  filter: {type?: Kind; applyStatus?: ApplyStatus} = {},
): GroupRequest[] =>
  sortNewestFirst(db.find('Status', {owner: abstUser, inboxType: 'apply'})).flatMap(status => {
    const metadata = db.get('StatusMetadata', status.metadata);
    const isAsked =
      (!filter.type || status.type === filter.type) &&
      (!filter.applyStatus || metadata?.applyStatus === filter.applyStatus);
    // leave out articles whose text was deleted
    const isThere = db.get('Feed', status.content)?.active !== 2;
    return metadata && isAsked && isThere ? [{status, metadata}] : [];
  });

export const isUndecided = (db: Database, request: Status | undefined) =>
  db.get('StatusMetadata', request?.metadata)?.applyStatus === 'approving';

/** The fields that make a request undecided again. */
export const UNDECIDED_FIELDS = {
  applyStatus: 'approving',
  applyRemark: undefined,
  approver: undefined,
  approveTime: undefined,
} as const;

export const joinRequestOf = (db: Database, group: string, source: string) =>
  db.first('Status', {type: 'applyJoinGroup', group, source});
