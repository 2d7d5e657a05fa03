import {scene} from '@/app/router/sceneTable';
import {AreaScenes, SchoolListScenes} from '../SchoolChoice/scenes';

declare module '@/app/router/sceneTable' {
  interface SceneProps {
    COMPLETE_BASIC_INFOS: {};
    IDENTITY_SCHOOL_INFO_VIEW: {
      types: 'normal' | 'teacher';
      // Set when the user returns from a page on which he has selected his school or grade.
      chooseType?: string;
      schoolInfo?: {school: string; campus?: string; schoolCode: string};
      text?: string;
    };
    /** Returns {chooseType: "grade", text} to the page below. */
    CHOOSE_GRADE_VIEW: {};
  }
}

export const IdentitySchoolScenes = [
  scene('IDENTITY_SCHOOL_INFO_VIEW', () => import('./IdentitySchoolInfoWrapper')),
  scene('CHOOSE_GRADE_VIEW', () => import('./ChooseGradeView')),
  ...AreaScenes,
  ...SchoolListScenes,
];

export const ProfileCompletionScenes = [
  ...IdentitySchoolScenes,
  scene('COMPLETE_BASIC_INFOS', () => import('./CompleteBasicInfosWrapper')),
];
