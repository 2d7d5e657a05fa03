import {scene} from '@/app/router/sceneTable';
import type {GroupPageProps} from '../Group/groupPage';

declare module '@/app/router/sceneTable' {
  interface SceneProps {
    SEARCH_CLASS: {
      userId?: string;
      // The user's school and class number, for which classes are suggested.
      schoolCode?: string;
      classNo?: string;
      placeholder?: string;
    };
    CLASS_MEMBERS: {groupId: string};
    SEARCH_MEMBERS: {groupId: string};
    MEMBER_REVIEW: {groupId: string};
    CREATE_CLASSSITE: {
      // `SCHOOL_LIST_VIEW` sets these two props when the user has selected a school there.
      chooseType?: string;
      schoolInfo?: {school: string; campus?: string; schoolCode: string};
    };
    CLASSSITE_INVITE: {
      groupId: string;
      groupType?: 'classSite';
      /** "create" right after the class was created. */
      types?: string;
    };
    CLASS_NOTICE: {groupId: string; title?: string};
    CLASS_PUBLISH_NOTICE: Pick<GroupPageProps, 'groupId' | 'activeUserId' | 'addGroupNotice' | 'fetchGroupNotice'> & {
      site: {id?: string};
    };
  }
}

export const ClassSiteScenes = [
  scene('SEARCH_CLASS', () => import('./search/SearchClassWrapper')),
  scene('CLASS_MEMBERS', () => import('./members/ClassMembersWrapper')),
  scene('CREATE_CLASSSITE', () => import('./create/CreateClassScene')),
  scene('CLASSSITE_INVITE', () => import('./invite/ClassSiteInviteView')),
  scene('SEARCH_MEMBERS', () => import('./members/SearchMembersWrapper')),
  scene('CLASS_NOTICE', () => import('./notices/ClassNoticeScene')),
  scene('CLASS_PUBLISH_NOTICE', () => import('./notices/GroupBoticePublishView')),
  scene('MEMBER_REVIEW', () => import('./review/MemberReviewWrapper')),
];
