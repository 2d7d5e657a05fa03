import {Record} from 'immutable';
import type {RawLikeDetail} from '@/packages/common/contract/feedShapes';
import {type PartialResponse, props, recordFrom} from '@/packages/common/fields';
import {count, id, text, time} from '@/packages/common/schemas';

/** A gift from one user to another for a feed. */
export const LikeDetailProps = props({
  id,
  gift: text,
  likeDegree: count,
  feedId: id,
  senderId: id,
  receiverId: id,
  createdAt: time,
  updatedAt: time,
});

export type LikeDetailFields = typeof LikeDetailProps;

export class LikeDetail extends Record(LikeDetailProps, 'LikeDetailRecord') {
  static fromCloudFuncResult(answer: PartialResponse<RawLikeDetail>): LikeDetail {
    return recordFrom(LikeDetail, answer, LikeDetailProps, {
      objectId: 'id',
      feed: 'feedId',
      sender: 'senderId',
      receiver: 'receiverId',
    });
  }
}

export const LikeDetailRecord = LikeDetail;
