import {Record} from 'immutable';
import type {RawStatus, RawStatusMetadata} from '@/packages/common/contract/feedShapes';
import {type PartialResponse, props, recordFrom} from '@/packages/common/fields';
import {array, count, id, isObject, number, optional, text, texts, time} from '@/packages/common/schemas';
import {backendObjectFields} from './fields';

/** An entry in the inbox of a user or group, for instance a contribution, a request or a draft. */
export const StatusProps = props({
  id,
  /** The id of the feed or group that the entry is about. */
  content: id,
  type: text,
  desc: text,
  inboxType: text,
  /** The user who caused the entry. For contributions and recommendations, the group's own account. */
  source: id,
  createdAt: time,
  updatedAt: time,
  group: id,
  contributor: id,
  metadataId: id,
  messageId: number,
});

export type StatusFields = typeof StatusProps;

type Answer = PartialResponse<RawStatus>;
/** The fields that may come under `data`. */
type About = Pick<Answer, 'type' | 'content' | 'source' | 'group' | 'contributor' | 'metadata'>;

export class Status extends Record(StatusProps, 'StatusRecord') {
  /** In some responses, a part of the fields is under `data`. */
  static fromCloudFuncResult(answer: Answer & {data?: About}): Status {
    const {data, ...own} = answer ?? {};
    const {type, content, source, group, contributor, metadata}: About = isObject(data) ? data : own;
    const entry = {...own, type, content, source, group, contributor, metadata};
    return recordFrom(Status, entry, StatusProps, {objectId: 'id', metadata: 'metadataId'});
  }

  static fromLeancloudObject(object: any): Status {
    return Status.fromCloudFuncResult({...backendObjectFields(object), ...object?.data, data: object?.data});
  }
}

export const StatusRecord = Status;

/** The state of an article in a group to which it was contributed. */
export const StatusMetadataProps = props({
  id,
  /** Types joined by ",". Contains "postIntoGroupRecomendation" while the group recommends the article. */
  statusType: text,
  groupId: id,
  userIds: texts,
  inboxTypes: texts,
  contentType: text,
  contentId: id,
  score: count,
  markup: number,
  customMarkup: optional(array(text)),
  /** "approving", "approved" or "rejected". */
  applyStatus: text,
  applyRemark: text,
  approverId: id,
  recommendMsg: text,
  createdAt: time,
  updatedAt: time,
  approveTime: time,
  sourceGroupId: id,
});

export type StatusMetadataFields = typeof StatusMetadataProps;

export class StatusMetadata extends Record(StatusMetadataProps, 'StatusMetadataRecord') {
  static fromCloudFuncResult(answer: PartialResponse<RawStatusMetadata>): StatusMetadata {
    return recordFrom(StatusMetadata, answer, StatusMetadataProps, {
      objectId: 'id',
      approver: 'approverId',
      sourceGroup: 'sourceGroupId',
    });
  }

  static fromLeancloudObject(object: any): StatusMetadata {
    return StatusMetadata.fromCloudFuncResult(backendObjectFields(object));
  }
}

export const StatusMetadataRecord = StatusMetadata;
