import {Record} from 'immutable';
import type {RawStatus, RawStatusMetadata} from '@/packages/common/contract/feedShapes';
import {type Incoming, props, recordFrom} from '@/packages/common/fields';
import {array, count, id, isObject, maybe, number, text, texts, time} from '@/packages/common/kinds';
import {storedFields} from './fields';

/** An entry that places a content in the inbox of a group or user. */
export const StatusProps = props({
  id,
  /** The id of the content. */
  content: id,
  type: text,
  desc: text,
  inboxType: text,
  /** Who caused the entry. */
  source: id,
  createdAt: time,
  updatedAt: time,
  group: id,
  contributor: id,
  metadataId: id,
  messageId: number,
});

export type StatusFields = typeof StatusProps;

type Answer = Incoming<RawStatus>;
/** What an entry is about. */
type About = Pick<Answer, 'type' | 'content' | 'source' | 'group' | 'contributor' | 'metadata'>;

export class Status extends Record(StatusProps, 'StatusRecord') {
  /** Some answers tell under `data` what the entry is about. */
  static fromCloudFuncResult(answer: Answer & {data?: About}): Status {
    const {data, ...own} = answer ?? {};
    const {type, content, source, group, contributor, metadata}: About = isObject(data) ? data : own;
    const entry = {...own, type, content, source, group, contributor, metadata};
    return recordFrom(Status, entry, StatusProps, {objectId: 'id', metadata: 'metadataId'});
  }

  static fromLeancloudObject(object: any): Status {
    return Status.fromCloudFuncResult({...storedFields(object), ...object?.data, data: object?.data});
  }
}

export const StatusRecord = Status;

/** How a content stands in a group that it was contributed to. */
export const StatusMetadataProps = props({
  id,
  /** Kinds joined by ","; "postIntoGroupRecomendation" among them while the group recommends the content. */
  statusType: text,
  groupId: id,
  userIds: texts,
  inboxTypes: texts,
  contentType: text,
  contentId: id,
  score: count,
  markup: number,
  customMarkup: maybe(array(text)),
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
  static fromCloudFuncResult(answer: Incoming<RawStatusMetadata>): StatusMetadata {
    return recordFrom(StatusMetadata, answer, StatusMetadataProps, {
      objectId: 'id',
      approver: 'approverId',
      sourceGroup: 'sourceGroupId',
    });
  }

  static fromLeancloudObject(object: any): StatusMetadata {
    return StatusMetadata.fromCloudFuncResult(storedFields(object));
  }
}

export const StatusMetadataRecord = StatusMetadata;
