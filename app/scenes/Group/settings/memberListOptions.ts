import type {Attribution} from '@/app/constants/attribution';
import {ACTIVITY, CAMPUS, CLASS_SITE, EVENT, PLATE, SPECIAL_COLUMN} from '@/app/constants/GroupTypes';
import type {GroupSubType} from '@/packages/common/contract/groupShapes';
import {getOwnValue} from '@/packages/common/getOwnValue';

export interface MemberListOptions {
  title: string;
  from: Attribution;
  /** The owner and system administrators can add members. */
  canAdd?: boolean;
  right?: 'follow' | 'articles';
  /** Lists all members. Otherwise a recognized group lists only its admins. */
  showsAll?: boolean;
}

const nowhere = {source: '', subSource: '', objectId: ''};

const others: MemberListOptions = {title: '专栏编辑', from: nowhere, canAdd: true};

const kinds: Record<GroupSubType, MemberListOptions> = {
  [SPECIAL_COLUMN]: {
    title: '专栏编辑',
    from: {source: 'columnDetail', subSource: 'columnEditor', objectId: ''},
    canAdd: true,
    right: 'follow',
  },
  [PLATE]: {title: '版主', from: {source: 'plateDetail', subSource: 'moderator', objectId: ''}, right: 'follow'},
  [CAMPUS]: {title: '校友', from: nowhere, right: 'articles', showsAll: true},
  [ACTIVITY]: {title: '发起人', from: nowhere},
  [EVENT]: others,
  [CLASS_SITE]: {
    title: '班级成员',
    from: {source: 'classSiteDetail', subSource: 'classMembers', objectId: ''},
    canAdd: true,
    showsAll: true,
  },
};

/** The title of the member list and what its rows show, by kind of group. */
export function memberListOptions(groupType?: string, status?: string): MemberListOptions {
  const kind = getOwnValue(kinds, groupType) ?? others;
  return groupType === SPECIAL_COLUMN && status === 'recognized' ? {...kind, title: '专栏成员'} : kind;
}
