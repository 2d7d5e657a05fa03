import type {Attribution} from '@/app/constants/attribution';
import {ACTIVITY, CAMPUS, CLASS_SITE, EVENT, PLATE, SPECIAL_COLUMN} from '@/app/constants/GroupTypes';
import type {GroupSubType} from '@/packages/common/contract/groupShapes';
import {lookUp} from '@/packages/common/lookUp';

export interface MemberKind {
  title: string;
  from: Attribution;
  /** The owner brings more of them. */
  canAdd?: boolean;
  right?: 'follow' | 'articles';
  /** All of them, not only those who run a recognized group. */
  showsAll?: boolean;
}

const nowhere = {source: '', subSource: '', objectId: ''};

const others: MemberKind = {title: '专栏编辑', from: nowhere, canAdd: true};

const kinds: Record<GroupSubType, MemberKind> = {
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

/** Who the people of a group are to it. */
export function memberKindOf(groupType?: string, status?: string): MemberKind {
  const kind = lookUp(kinds, groupType) ?? others;
  return groupType === SPECIAL_COLUMN && status === 'recognized' ? {...kind, title: '专栏成员'} : kind;
}
