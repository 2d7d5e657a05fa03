import type {Attribution} from '@/app/constants/attribution';
import {scene} from '@/app/router/sceneTable';

declare module '@/app/router/sceneTable' {
  interface SceneProps {
    PERSONAL_PROFILE: {
      userId?: string;
      from?: unknown;
      isSelf?: boolean;
      /** Index of the initial tab or, if `activeTab` is set, of the initial list inside that tab. */
      defaultPage?: number;
      activeTab?: number;
      /** Shown until the store has the user. */
      userInfo?: any;
      userDetail?: any;
      hideLeftArrow?: boolean;
    };
    /** `level` and `score` are the viewer's own rank and points. */
    SCORE_BOARD: {activeUserId?: string; avatar?: string; level?: number; score?: number};
    FOCUS_LIST: {focusType: string; title: string; userId?: string; from?: Attribution};
  }
}

export const ProfileScenes = [
  scene('PERSONAL_PROFILE', () => import('./PersonalProfileContainer')),
  scene('FOCUS_LIST', () => import('./FollowListView')),
];

export const ScoreBoardScenes = [scene('SCORE_BOARD', () => import('./ScoreboardPage'))];
