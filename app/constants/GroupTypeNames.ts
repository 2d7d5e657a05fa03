import type {GroupSubType} from '@/packages/common/contract/groupShapes';
import {getOwnValue} from '@/packages/common/getOwnValue';
import {ACTIVITY, CAMPUS, CLASS_SITE, EVENT, PLATE, SPECIAL_COLUMN} from './GroupTypes';

const names: Record<GroupSubType, string> = {
  [PLATE]: '版块',
  [SPECIAL_COLUMN]: '专栏',
  [CLASS_SITE]: '班级',
  [CAMPUS]: '学校',
  [ACTIVITY]: '活动',
  [EVENT]: '',
};

export const getGroupTypeName = (subType?: string): string => getOwnValue(names, subType) ?? '';

/** The name as shown before that of a group: "[专栏]". */
export const getGroupTypeNameWithSymbol = (subType?: string): string => {
  const name = getGroupTypeName(subType);
  return name && `[${name}]`;
};
