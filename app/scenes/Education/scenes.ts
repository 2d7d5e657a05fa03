import {scene} from '@/app/router/sceneTable';
import type {EducationRecord} from '@/packages/user/records/UserState';

declare module '@/app/router/sceneTable' {
  interface SceneProps {
    EDUCATION_EXPERIENCE: {};
    /** With an `educationId` the page edits that record, otherwise it adds one. */
    ADD_SCHOOL_INFO: Partial<
      Pick<EducationRecord, 'beginTime' | 'endTime' | 'schoolName' | 'schoolCode' | 'period' | 'classNo'>
    > & {
      navTitle?: string;
      educationId?: string;
      // Set when the user returns from a page on which he has selected his school or typed his class.
      chooseType?: string;
      schoolInfo?: {school: string; campus?: string; schoolCode: string};
    };
  }
}

export const EducationScenes = [
  scene('ADD_SCHOOL_INFO', () => import('./AddSchoolInfoScene')),
  scene('EDUCATION_EXPERIENCE', () => import('./EducationExperienceScene')),
];
