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
    TIME_LINE_DETAIL: {statusId: string};
  }
}

export const TimelineScenes = [
  scene('MY_TIME_LINE', () => import('./followed/MyFollowView')),
  scene('MY_FOCUS_COMMUNITY', () => import('./followed/FocusCommunityView')),
  scene('TIME_LINE_DETAIL', () => import('./entry/TimelineDetailView')),
];
