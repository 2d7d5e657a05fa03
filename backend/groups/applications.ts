import type {ApplyStatus} from '@/packages/common/contract/feedShapes';
import type {Database, Row} from '../database';
import {newestFirst} from '../paging';

type Status = Row<'Status'>;
type Group = Row<'Group'>;
type Kind = 'applyJoinGroup' | 'applyContribute';

export interface Application {
  status: Status;
  metadata: Row<'StatusMetadata'>;
}

/** The requests to join a group or to contribute to it, newest first. */
export const requestsTo = (
  db: Database,
  {abstUser}: Group,
  asked: {type?: Kind; applyStatus?: ApplyStatus} = {},
): Application[] =>
  newestFirst(db.find('Status', {owner: abstUser, inboxType: 'apply'})).flatMap(status => {
    const metadata = db.get('StatusMetadata', status.metadata);
    const isAsked =
      (!asked.type || status.type === asked.type) &&
      (!asked.applyStatus || metadata?.applyStatus === asked.applyStatus);
    // leave out articles whose text was deleted
    const isThere = db.get('Feed', status.content)?.active !== 2;
    return metadata && isAsked && isThere ? [{status, metadata}] : [];
  });

export const isOpen = (db: Database, held: Status | undefined) =>
  db.get('StatusMetadata', held?.metadata)?.applyStatus === 'approving';

/** The fields of a request that is still undecided. */
export const OPEN = {
  applyStatus: 'approving',
  applyRemark: undefined,
  approver: undefined,
  approveTime: undefined,
} as const;

export const joinRequestOf = (db: Database, group: string, source: string) =>
  db.first('Status', {type: 'applyJoinGroup', group, source});
