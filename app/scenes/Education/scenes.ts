import {scene} from '@/app/router/sceneTable';
import type {EducationRecord} from '@/packages/user/records/UserState';

declare module '@/app/router/sceneTable' {
  interface SceneProps {
    EDUCATION_EXPERIENCE: {};
    /** With an `educationId` the page changes that record. */
    ADD_SCHOOL_INFO: Partial<
      Pick<EducationRecord, 'beginTime' | 'endTime' | 'schoolName' | 'schoolCode' | 'period' | 'classNo'>
    > & {
      navTitle?: string;
      educationId?: string;
      // Set by the pages that this one opens.
      chooseType?: string;
      schoolInfo?: {school: string; campus?: string; schoolCode: string};
    };
  }
}

export const EducationScenes = [
  scene('ADD_SCHOOL_INFO', () => import('./AddSchoolInfoScene')),
  scene('EDUCATION_EXPERIENCE', () => import('./EducationExperienceScene')),
];
