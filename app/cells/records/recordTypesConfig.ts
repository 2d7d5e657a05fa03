import {ACTIVITY, CLASS_SITE, PLATE, SPECIAL_COLUMN} from '@/app/constants/GroupTypes';
import {Colors} from '@/app/constants/Theme';

/** The tag of a group, by its kind. */
export const recordTypesConfig: Record<string, {text: string; color: string} | undefined> = {
  [CLASS_SITE]: {text: '班级', color: Colors.navBarColorGreen},
  [ACTIVITY]: {text: '活动', color: Colors.navBarColorActivity},
  [SPECIAL_COLUMN]: {text: '专栏', color: Colors.navBarColorBlue},
  [PLATE]: {text: '版块', color: Colors.navBarColorBrown},
};
