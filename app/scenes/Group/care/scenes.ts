import {scene} from '@/app/router/sceneTable';
import type {GroupGiven} from '@/packages/content/containers/GroupContainer';
import type {GroupSceneProps} from '../groupPage';

/** Changes one thing of a group. */
export interface GroupForm extends Pick<GroupGiven, 'updateGroup'> {
  title?: string;
  groupObj: GroupGiven['site'];
  groupId?: string;
  siteType?: string;
}

declare module '@/app/router/sceneTable' {
  interface SceneProps {
    GROUP_MEMBER: Pick<GroupSceneProps, 'groupId' | 'groupType'>;
    GROUP_SEARCH_MEMBER: GroupSceneProps;
    GROUP_SETTING_VIEW: {groupId: string; siteType?: string; isGroupAdmin?: boolean};
    CLASSSITE_EDIT_NAME_VIEW: GroupForm;
    GROUP_EDIT_NAME_VIEW: GroupForm;
    GROUP_EDIT_INTRO_VIEW: GroupForm & Pick<GroupGiven, 'fetchGroupDetail'>;
    GROUP_EDIT_TAG_VIEW: Pick<GroupForm, 'updateGroup'> & {
      site: GroupForm['groupObj'];
      tags?: string[];
      recommendTags?: {name: string}[];
    };
    /** What a member is called in his class. */
    GROUP_EDIT_REMARK_VIEW: Pick<GroupGiven, 'updateGroupMemberInfos'> & {
      title?: string;
      groupId: string;
      /** The active user, unless somebody else is given. */
      userId?: string;
      activeUserId?: string;
      penName?: string;
      /** His nickname stands in for a missing name. */
      activeUserInfo?: {nickname?: string};
    };
  }
}

export const GroupPeopleScenes = [
  scene('GROUP_MEMBER', () => import('./GroupMemberScene')),
  scene('GROUP_SEARCH_MEMBER', () => import('./GroupSearchMemberScene')),
];

export const GroupSettingScenes = [
  scene('GROUP_SETTING_VIEW', () => import('./GroupSettingScene')),
  scene('CLASSSITE_EDIT_NAME_VIEW', () => import('./ClassSiteEditNameView')),
  scene('GROUP_EDIT_NAME_VIEW', () => import('./GroupNameEdit')),
  scene('GROUP_EDIT_INTRO_VIEW', () => import('./GroupIntroEdit')),
  scene('GROUP_EDIT_TAG_VIEW', () => import('./GroupTagEdit')),
  scene('GROUP_EDIT_REMARK_VIEW', () => import('./GroupRemark')),
];
