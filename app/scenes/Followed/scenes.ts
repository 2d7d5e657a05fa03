import {scene} from '@/app/router/sceneTable';

declare module '@/app/router/sceneTable' {
  interface SceneProps {
    /** What somebody follows. */
    MY_TIME_LINE: {title?: string; userId?: string; activeUserId?: string};
    MY_FOCUS_COMMUNITY: {
      userId?: string;
      activeUserId?: string;
      /** After each community that was left. */
      cancelFocusCallback?: () => unknown;
    };
  }
}

export const MyTimelineScenes = [
  scene('MY_TIME_LINE', () => import('./MyFollowView')),
  scene('MY_FOCUS_COMMUNITY', () => import('./FocusCommunityView')),
];
