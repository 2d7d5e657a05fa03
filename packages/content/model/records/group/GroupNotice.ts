import {Record} from 'immutable';
import type {RawNotice} from '@/packages/common/contract/groupShapes';
import {type PartialResponse, props, recordFrom} from '@/packages/common/fields';
import {id, object, optional, text, textOrEmpty, timeOrEmpty} from '@/packages/common/schemas';

const author = object<RawNotice['creator']>({objectId: textOrEmpty, nickname: textOrEmpty});

/** Schema of a short notice, as the page of a group shows it. */
export const notice = object<RawNotice>({
  objectId: textOrEmpty,
  title: textOrEmpty,
  content: textOrEmpty,
  createdAt: timeOrEmpty,
  creator: author,
});

export const GroupNoticeRecordProps = props({
  id,
  content: text,
  creator: optional(author),
  groupId: id,
});

export class GroupNotice extends Record(GroupNoticeRecordProps, 'GroupNotice') {
  static fromCloudFuncResult(answer: PartialResponse<RawNotice>): GroupNotice {
    return recordFrom(GroupNotice, answer, GroupNoticeRecordProps, {objectId: 'id', title: null, createdAt: null});
  }
}

export const GroupNoticeRecord = GroupNotice;
