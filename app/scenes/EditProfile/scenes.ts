import {scene} from '@/app/router/sceneTable';

declare module '@/app/router/sceneTable' {
  interface SceneProps {
    EDIT_PROFILE_VIEW: {};
    EDIT_PROFILE_INPUT_VIEW: {
      /** "nickname" or "personalSign". Any other value edits a class number, which is returned to the page below. */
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
