import type {GroupSubType} from '@/packages/common/contract/groupShapes';
import {lookUp} from '@/packages/common/lookUp';
import {ACTIVITY, CAMPUS, CLASS_SITE, EVENT, PLATE, SPECIAL_COLUMN} from './GroupTypes';

const names: Record<GroupSubType, string> = {
  [PLATE]: '版块',
  [SPECIAL_COLUMN]: '专栏',
  [CLASS_SITE]: '班级',
  [CAMPUS]: '学校',
  [ACTIVITY]: '活动',
  [EVENT]: '',
};

/** What a kind of group is called; '' for one without a name. */
export const getGroupTypeName = (subType?: string): string => lookUp(names, subType) ?? '';

/** The same as it stands before the name of a group: "[专栏]". */
export const getGroupTypeNameWithSymbol = (subType?: string): string => {
  const name = getGroupTypeName(subType);
  return name && `[${name}]`;
};
