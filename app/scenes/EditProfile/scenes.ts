import {scene} from '@/app/router/sceneTable';

declare module '@/app/router/sceneTable' {
  interface SceneProps {
    EDIT_PROFILE_VIEW: {};
    EDIT_PROFILE_INPUT_VIEW: {
      /** "nickname", "personalSign"; any other edits a class number and hands it back. */
      types: string;
      userId?: string;
      certifiedTeacher?: boolean;
      classNo?: string;
      title?: string;
    };
  }
}

export const EditProfileScenes = [
  scene('EDIT_PROFILE_VIEW', () => import('./EditProfileScene')),
  scene('EDIT_PROFILE_INPUT_VIEW', () => import('./EditProfileInputScene')),
];
