import {Record} from 'immutable';
import {getObjectId, hasObjectId} from '@/packages/common/objectIds';
import {fieldsOf} from './fields';

const absent = undefined as string | undefined;

/** A like or gift from one user to another for a feed. */
export const LikeDetailProps = {
  id: absent,
  gift: undefined as any,
  likeDegree: 0,
  feedId: absent,
  senderId: absent,
  receiverId: absent,
  createdAt: absent,
  updatedAt: absent,
};

export type LikeDetailFields = typeof LikeDetailProps;

export class LikeDetail extends Record(LikeDetailProps, 'LikeDetailRecord') {
  static fromCloudFuncResult(answer: any): LikeDetail {
    return new LikeDetail({
      ...fieldsOf(answer, LikeDetailProps),
      id: hasObjectId(answer),
      feedId: getObjectId(answer?.feed) ?? answer?.feedId,
      senderId: getObjectId(answer?.sender) ?? answer?.senderId,
      receiverId: getObjectId(answer?.receiver) ?? answer?.receiverId,
    });
  }
}

export const LikeDetailRecord = LikeDetail;
