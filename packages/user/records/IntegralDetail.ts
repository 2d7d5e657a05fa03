import {Record} from 'immutable';
import {props} from '@/packages/common/fields';
import {count, id, text, time} from '@/packages/common/schemas';
import {type IntegralDetailResponse, parseIntegralDetailPureObject} from './userParsers';

const IntegralDetailProps = props({
  id,
  type: text,
  desc: text,
  action: text,
  point: count,
  userId: id,
  platform: text,
  createdAt: time,
  updatedAt: time,
});

export type IntegralDetailFields = typeof IntegralDetailProps;

/** One entry of a user's point history. */
export class IntegralDetail extends Record(IntegralDetailProps, 'IntegralDetailRecord') {
  static parseAsPureObject(entry?: IntegralDetailResponse): Partial<IntegralDetailFields> {
    return parseIntegralDetailPureObject(entry, IntegralDetailProps);
  }

  static parseAsImmutable(entry?: IntegralDetailResponse): IntegralDetail {
    return new IntegralDetail(IntegralDetail.parseAsPureObject(entry));
  }
}

export const IntegralDetailRecord = IntegralDetail;
