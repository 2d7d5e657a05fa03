import type {StyleProp, ViewStyle} from 'react-native';
import {scene} from '@/app/router/sceneTable';

declare module '@/app/router/sceneTable' {
  interface SceneProps {
    PLATE_RECOMMEND_TEACHER: {
      /** The plate's id. */
      groupId: string;
      footerStyle?: StyleProp<ViewStyle>;
    };
  }
}

export const TeacherScenes = [scene('PLATE_RECOMMEND_TEACHER', () => import('./RecommendTeacherScene'))];
