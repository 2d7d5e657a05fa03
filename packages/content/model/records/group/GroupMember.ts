import {Record} from 'immutable';
import type {RawGroupMember} from '@/packages/common/contract/groupShapes';
import {fieldsFrom, type PartialResponse, props, recordFrom} from '@/packages/common/fields';
import {count, flag, id, text, time} from '@/packages/common/schemas';
import {backendObjectFields} from '../feed/fields';

export const GroupMemberRecordProps = props({
  /** The id of the membership, not of the user. */
  id,
  isAdmin: flag,
  isOwner: flag,
  isEditor: flag,
  userId: id,
  penName: text,
  createdAt: time,
  updatedAt: time,
  contributeCnt: count,
  contributeTopicCnt: count,
  contributeArticleCnt: count,
});

export type GroupMemberFields = typeof GroupMemberRecordProps;

// `id: null` drops the response's own `id`, which is the user's
const renames = {objectId: 'id', user: 'userId', id: null} as const;

export class GroupMember extends Record(GroupMemberRecordProps, 'GroupMember') {
  static fromCloudFuncResult(answer: PartialResponse<RawGroupMember>): GroupMember {
    return recordFrom(GroupMember, answer, GroupMemberRecordProps, renames);
  }

  static fromLeanCloudObject(object: any): GroupMember {
    return GroupMember.fromCloudFuncResult(backendObjectFields(object));
  }

  static parseGroupMemberPureObject(member: PartialResponse<RawGroupMember>): Partial<GroupMemberFields> {
    return fieldsFrom(member, GroupMemberRecordProps, {objectId: 'id', user: 'userId'});
  }
}

export const GroupMemberRecord = GroupMember;
