import {scene} from '@/app/router/sceneTable';

declare module '@/app/router/sceneTable' {
  interface SceneProps {
    /** The users and the columns that somebody follows. */
    MY_TIME_LINE: {title?: string; userId?: string; activeUserId?: string};
    MY_FOCUS_COMMUNITY: {
      userId?: string;
      activeUserId?: string;
      /** Called each time the user has left a community. */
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
