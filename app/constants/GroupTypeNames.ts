import {ACTIVITY, CAMPUS, CLASS_SITE, PLATE, SPECIAL_COLUMN} from './GroupTypes';

const names: Record<string, string> = {
  [PLATE]: '版块',
  [SPECIAL_COLUMN]: '专栏',
  [CLASS_SITE]: '班级',
  [CAMPUS]: '学校',
  [ACTIVITY]: '活动',
};

/** What a kind of group is called; '' for one without a name. */
export const getGroupTypeName = (subType = ''): string => (Object.hasOwn(names, subType) ? names[subType] : '');

/** The same as it stands before the name of a group: "[专栏]". */
export const getGroupTypeNameWithSymbol = (subType?: string): string => {
  const name = getGroupTypeName(subType);
  return name && `[${name}]`;
};
