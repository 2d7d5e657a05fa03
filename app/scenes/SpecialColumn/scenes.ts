import {scene} from '@/app/router/sceneTable';
import type {GroupListProps} from '@/packages/content/containers/GroupListContainer';

declare module '@/app/router/sceneTable' {
  interface SceneProps {
    SPECIAL_COLUMN_HOME: {};
    /** Groups shown as banners: recommended columns, or activities. */
    RECOMMEND_SPECIAL_COLUMN: Pick<GroupListProps, 'groupType' | 'expiredFlag'> & {
      dataType: 'recommendGroups' | 'activityList';
      title: string;
    };
  }
}

export const SpecialColumnScenes = [
  scene('SPECIAL_COLUMN_HOME', () => import('./SpecialColumnHomeIndex')),
  scene('RECOMMEND_SPECIAL_COLUMN', () => import('./GroupListWrapper')),
];
