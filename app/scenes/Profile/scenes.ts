import type {Attribution} from '@/app/constants/attribution';
import {scene} from '@/app/router/sceneTable';

declare module '@/app/router/sceneTable' {
  interface SceneProps {
    PERSONAL_PROFILE: {
      userId?: string;
      from?: unknown;
      isSelf?: boolean;
      /** The tab that shows first; where `activeTab` is given, that of the tabs inside the first one. */
      defaultPage?: number;
      activeTab?: number;
      /** Shown until the user is stored. */
      userInfo?: any;
      userDetail?: any;
      hideLeftArrow?: boolean;
    };
    /** The viewer's own place and points. */
    SCORE_BOARD: {activeUserId?: string; avatar?: string; level?: number; score?: number};
    FOCUS_LIST: {focusType: string; title: string; userId?: string; from?: Attribution};
  }
}

export const ProfileScenes = [
  scene('PERSONAL_PROFILE', () => import('./PersonalProfileContainer')),
  scene('FOCUS_LIST', () => import('./FollowListView')),
];

export const ScoreBoardScenes = [scene('SCORE_BOARD', () => import('./ScoreboardPage'))];
