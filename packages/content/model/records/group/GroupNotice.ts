import {Record} from 'immutable';
import type {RawNotice} from '@/packages/common/contract/groupShapes';
import {type Incoming, props, recordFrom} from '@/packages/common/fields';
import {date, id, maybe, object, text, words} from '@/packages/common/kinds';

const author = object<RawNotice['creator']>({objectId: words, nickname: words});

/** A short notice as a group's page shows it. */
export const notice = object<RawNotice>({
  objectId: words,
  title: words,
  content: words,
  createdAt: date,
  creator: author,
});

export const GroupNoticeRecordProps = props({
  id,
  content: text,
  creator: maybe(author),
  groupId: id,
});

export class GroupNotice extends Record(GroupNoticeRecordProps, 'GroupNotice') {
  static fromCloudFuncResult(answer: Incoming<RawNotice>): GroupNotice {
    return recordFrom(GroupNotice, answer, GroupNoticeRecordProps, {objectId: 'id', title: null, createdAt: null});
  }
}

export const GroupNoticeRecord = GroupNotice;
