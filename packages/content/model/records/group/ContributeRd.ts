import {Record} from 'immutable';
import {getObjectId} from '@/packages/common/objectIds';
import {fieldsOf} from '../feed/fields';

/** That a feed was contributed to a group. */
export const ContributeRdRecordProps = {
  id: undefined as string | undefined,
  groupId: undefined as string | undefined,
  feedId: undefined as string | undefined,
  contributorId: undefined as string | undefined,
  contributedAt: undefined as string | undefined,
};

export class ContributeRd extends Record(ContributeRdRecordProps, 'ContributeRdRecord') {
  static fromCloudFuncResult(answer: any): ContributeRd {
    return new ContributeRd({
      ...fieldsOf(answer, ContributeRdRecordProps),
      id: answer?.objectId,
      contributorId: getObjectId(answer?.contributor),
      groupId: getObjectId(answer?.group),
      feedId: getObjectId(answer?.feed),
    });
  }
}

export const ContributeRdRecord = ContributeRd;
