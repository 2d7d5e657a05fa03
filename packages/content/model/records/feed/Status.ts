import {Record} from 'immutable';
import {getObjectId, hasObjectId} from '@/packages/common/objectIds';
import {fieldsOf} from './fields';

const absent = undefined as string | undefined;

/** An entry that places a content in the inbox of a group or user. */
export const StatusProps = {
  id: absent,
  /** The id of the content. */
  content: absent,
  type: absent,
  desc: absent,
  inboxType: absent,
  /** Who caused the entry. */
  source: absent,
  createdAt: absent,
  updatedAt: absent,
  group: absent,
  contributor: absent,
  metadataId: absent,
  messageId: undefined as string | number | undefined,
};

export type StatusFields = typeof StatusProps;

export class Status extends Record(StatusProps, 'StatusRecord') {
  static fromCloudFuncResult(answer: any): Status {
    const source = answer?.data ?? answer;
    return new Status({
      ...fieldsOf(answer, StatusProps),
      ...pointersOf(source),
      id: answer?.id || answer?.objectId,
      metadataId: getObjectId(source?.metadata) ?? source?.metadataId,
    });
  }

  static fromLeancloudObject(object: any): Status {
    const {data} = object ?? {};
    const source = data ?? object?.attributes;
    return new Status({
      ...fieldsOf(object, StatusProps),
      ...pointersOf(source),
      desc: source?.desc,
      ...(!data && {inboxType: source?.inboxType}),
      metadataId: getObjectId(source?.metadata),
    });
  }
}

const pointersOf = (source: any) => ({
  type: source?.type,
  content: getObjectId(source?.content),
  source: getObjectId(source?.source),
  group: getObjectId(source?.group),
  contributor: getObjectId(source?.contributor),
});

export const StatusRecord = Status;

/** How a content stands in a group that it was contributed to. */
export const StatusMetadataProps = {
  id: absent,
  /** Kinds joined by ","; "postIntoGroupRecomendation" among them while the group recommends the content. */
  statusType: absent,
  groupId: absent,
  userIds: [] as string[],
  inboxTypes: [] as string[],
  contentType: absent,
  contentId: absent,
  score: 0,
  markup: undefined as number | undefined,
  customMarkup: undefined as string[] | undefined,
  /** "approving", "approved" or "rejected". */
  applyStatus: absent,
  applyRemark: absent,
  approverId: absent,
  recommendMsg: absent,
  createdAt: absent,
  updatedAt: absent,
  approveTime: absent,
  sourceGroupId: absent,
};

export type StatusMetadataFields = typeof StatusMetadataProps;

export class StatusMetadata extends Record(StatusMetadataProps, 'StatusMetadataRecord') {
  static fromCloudFuncResult(answer: any): StatusMetadata {
    return new StatusMetadata({
      ...fieldsOf(answer, StatusMetadataProps),
      id: hasObjectId(answer),
      approverId: getObjectId(answer?.approver) ?? answer?.approverId,
      sourceGroupId: getObjectId(answer?.sourceGroup) ?? answer?.sourceGroupId,
    });
  }

  static fromLeancloudObject(object: any): StatusMetadata {
    return StatusMetadata.fromCloudFuncResult({
      ...object?.attributes,
      objectId: object?.id,
      createdAt: object?.createdAt,
      updatedAt: object?.updatedAt,
    });
  }
}

export const StatusMetadataRecord = StatusMetadata;
