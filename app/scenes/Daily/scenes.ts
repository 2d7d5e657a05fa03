import {scene} from '@/app/router/sceneTable';

declare module '@/app/router/sceneTable' {
  interface SceneProps {
    DAILY_HOME_VIEW: {};
    /** `title` is the date, such as "3月5日". */
    DAILY_PREVIEW: {dailyId: string; title: string};
    ROUNDTRIPDAILY_VIEW: {};
  }
}

export const DailyScenes = [
  scene('DAILY_PREVIEW', () => import('./DailyPreviewContainer')),
  scene('DAILY_HOME_VIEW', () => import('./DailyHomeContainer')),
  scene('ROUNDTRIPDAILY_VIEW', () => import('./DailyArchiveContainer')),
];
