import {Record} from 'immutable';
import {parseIntegralDetailPureObject} from './userParsers';

const IntegralDetailProps = {
  id: undefined as string | undefined,
  type: undefined as string | undefined,
  desc: undefined as string | undefined,
  action: undefined as string | undefined,
  point: 0,
  userId: undefined as string | undefined,
  platform: undefined as string | undefined,
  createdAt: undefined as string | undefined,
  updatedAt: undefined as string | undefined,
};

export type IntegralDetailFields = typeof IntegralDetailProps;

/** One entry of a user's points. */
export class IntegralDetail extends Record(IntegralDetailProps, 'IntegralDetailRecord') {
  static parseAsPureObject(entry: unknown): Partial<IntegralDetailFields> {
    return parseIntegralDetailPureObject(entry, IntegralDetailProps);
  }

  static parseAsImmutable(entry: unknown): IntegralDetail {
    return new IntegralDetail(IntegralDetail.parseAsPureObject(entry));
  }
}

export const IntegralDetailRecord = IntegralDetail;
