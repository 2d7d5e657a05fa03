import {Record} from 'immutable';
import {fieldsOf} from '../feed/fields';

export const GroupNoticeRecordProps = {
  id: undefined as string | undefined,
  content: undefined as string | undefined,
  creator: undefined as any,
  groupId: undefined as string | undefined,
};

export class GroupNotice extends Record(GroupNoticeRecordProps, 'GroupNotice') {
  static fromCloudFuncResult(notice: unknown): GroupNotice {
    return new GroupNotice(fieldsOf(notice, GroupNoticeRecordProps));
  }
}

export const GroupNoticeRecord = GroupNotice;
