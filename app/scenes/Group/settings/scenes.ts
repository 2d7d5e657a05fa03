import {scene} from '@/app/router/sceneTable';
import type {GroupProvidedProps} from '@/packages/content/containers/GroupContainer';
import type {GroupSceneProps} from '../groupPage';

/** Props of a page that edits one property of a group. */
export interface GroupFormProps extends Pick<GroupProvidedProps, 'updateGroup'> {
  title?: string;
  groupObj: GroupProvidedProps['site'];
  groupId?: string;
  siteType?: string;
}

declare module '@/app/router/sceneTable' {
  interface SceneProps {
    GROUP_MEMBER: Pick<GroupSceneProps, 'groupId' | 'groupType'>;
    GROUP_SEARCH_MEMBER: GroupSceneProps;
    GROUP_SETTING_VIEW: {groupId: string; siteType?: string; isGroupAdmin?: boolean};
    CLASSSITE_EDIT_NAME_VIEW: GroupFormProps;
    GROUP_EDIT_NAME_VIEW: GroupFormProps;
    GROUP_EDIT_INTRO_VIEW: GroupFormProps & Pick<GroupProvidedProps, 'fetchGroupDetail'>;
    GROUP_EDIT_TAG_VIEW: Pick<GroupFormProps, 'updateGroup'> & {
      site: GroupFormProps['groupObj'];
      tags?: string[];
      recommendTags?: {name: string}[];
    };
    /** Edits the name of a member in his class. */
    GROUP_EDIT_REMARK_VIEW: Pick<GroupProvidedProps, 'updateGroupMemberInfos'> & {
      title?: string;
      groupId: string;
      /** Defaults to `activeUserId`. */
      userId?: string;
      activeUserId?: string;
      penName?: string;
      /** Its nickname is the initial value if `penName` is missing. */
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
