import {ACTIVITY, CAMPUS, CLASS_SITE, EVENT, PLATE, SPECIAL_COLUMN} from '@/app/constants/GroupTypes';
import {Colors} from '@/app/constants/Theme';
import type {GroupSubType} from '@/packages/common/contract/groupShapes';

/** The label of a `ContributeRecord` and its colour, by the kind of the group. */
export const recordTypesConfig: Record<GroupSubType, {text: string; color: string} | undefined> = {
  [CLASS_SITE]: {text: '班级', color: Colors.navBarColorGreen},
  [ACTIVITY]: {text: '活动', color: Colors.navBarColorActivity},
  [SPECIAL_COLUMN]: {text: '专栏', color: Colors.navBarColorBlue},
  [PLATE]: {text: '版块', color: Colors.navBarColorBrown},
  [CAMPUS]: undefined,
  [EVENT]: undefined,
};
