import type {ImageSourcePropType} from 'react-native';
import {ContributeManagement, DetailDelete, DetailShare, EditArticle} from '@/app/img';

export interface ActivityMenuItem {
  type: 'editActivity' | 'deleteActivity' | 'destoryActivity' | 'submissionManager' | 'shareActivity';
  icon: ImageSourcePropType;
  text: string;
}

/** The menu items of an activity. A page that edits the activity receives the `type` of its menu item as `source`. */
export const ActivityMenus = {
  MenuEditActivity: {type: 'editActivity', icon: EditArticle, text: '编辑活动'},
  MenuDeleteActivity: {type: 'deleteActivity', icon: DetailDelete, text: '删除活动'},
  MenuDestoryActivity: {type: 'destoryActivity', icon: DetailDelete, text: '彻底删除'},
  MenuSubmissionManager: {type: 'submissionManager', icon: ContributeManagement, text: '配置管理'},
  MenuShareActivity: {type: 'shareActivity', icon: DetailShare, text: '分享活动'},
} satisfies Record<string, ActivityMenuItem>;

interface Rights {
  isGroupOwner: boolean;
  isSysAdmin: boolean;
  /** `active` of the announcement: 1 normal, 2 text deleted. */
  active?: number;
}

export function menusFor({isGroupOwner, isSysAdmin, active}: Rights): ActivityMenuItem[] {
  const {MenuEditActivity, MenuDeleteActivity, MenuSubmissionManager, ...others} = ActivityMenus;
  const canManage = (isGroupOwner || isSysAdmin) && active === 1;
  return [
    ...(canManage ? [MenuEditActivity, MenuDeleteActivity, MenuSubmissionManager] : []),
    ...(isSysAdmin && active === 2 ? [others.MenuDestoryActivity] : []),
    others.MenuShareActivity,
  ];
}
