import {scene} from '@/app/router/sceneTable';

declare module '@/app/router/sceneTable' {
  interface SceneProps {
    TIME_LINE_DETAIL: {statusId: string};
  }
}

export const TimelineEntryScenes = [scene('TIME_LINE_DETAIL', () => import('./TimelineDetailView'))];
