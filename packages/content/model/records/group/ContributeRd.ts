import {Record} from 'immutable';
import type {Ptr} from '@/packages/common/contract/feedShapes';
import {type PartialResponse, props, recordFrom} from '@/packages/common/fields';
import {id, time} from '@/packages/common/schemas';

/** A contribution of a feed to a group. */
export const ContributeRdRecordProps = props({
  id,
  groupId: id,
  feedId: id,
  contributorId: id,
  contributedAt: time,
});

interface RawContribution extends Ptr {
  group: Ptr;
  feed: Ptr;
  contributor: Ptr;
  contributedAt: string;
}

export class ContributeRd extends Record(ContributeRdRecordProps, 'ContributeRdRecord') {
  static fromCloudFuncResult(answer: PartialResponse<RawContribution>): ContributeRd {
    return recordFrom(ContributeRd, answer, ContributeRdRecordProps, {
      objectId: 'id',
      group: 'groupId',
      feed: 'feedId',
      contributor: 'contributorId',
    });
  }
}

export const ContributeRdRecord = ContributeRd;
