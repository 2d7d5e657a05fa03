import {Record} from 'immutable';
import {getObjectId} from '@/packages/common/objectIds';
import {fieldsOf, storedFields} from '../feed/fields';
import {pureFieldsOf} from './parsing';

export const GroupMemberRecordProps = {
  /** Id of the membership, not of the user. */
  id: undefined as string | undefined,
  isAdmin: false,
  isOwner: false,
  isEditor: false,
  userId: undefined as string | undefined,
  penName: undefined as string | undefined,
  createdAt: undefined as string | undefined,
  updatedAt: undefined as string | undefined,
  contributeCnt: 0,
  contributeTopicCnt: 0,
  contributeArticleCnt: 0,
};

export type GroupMemberFields = typeof GroupMemberRecordProps;

export class GroupMember extends Record(GroupMemberRecordProps, 'GroupMember') {
  static fromCloudFuncResult(answer: any): GroupMember {
    return new GroupMember({
      ...fieldsOf(answer, GroupMemberRecordProps),
      id: answer?.objectId,
      userId: getObjectId(answer?.user) ?? answer?.userId,
    });
  }

  static fromLeanCloudObject(object: any): GroupMember {
    const stored = storedFields(object);
    return new GroupMember({...fieldsOf(stored, GroupMemberRecordProps), userId: getObjectId(stored.user)});
  }

  static parseGroupMemberPureObject(member: unknown): Partial<GroupMemberFields> {
    return pureFieldsOf(member, GroupMemberRecordProps, (key, value) => {
      if (key === 'objectId') return {id: value};
      if (key === 'user') return {userId: getObjectId(value)};
      return undefined;
    });
  }
}

export const GroupMemberRecord = GroupMember;
