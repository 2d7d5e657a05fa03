import type {Banner} from '@/packages/common/contract/shapes';

declare module '../database' {
  interface Tables {
    Group: {
      subType: 'interest' | 'plate' | 'classSite' | 'campus' | 'activity' | 'event';
      name: string;
      desc: string;
      tags: string[];
      /** The group's own account. */
      abstUser: string;
      creator: string;
      /** For plates: of teachers, and taking articles unreviewed. */
      isTeacherPlate?: boolean;
      takesUnreviewed?: boolean;
      /** The column for help and feedback. */
      isFeedbackColumn?: boolean;
    };
    Banner: Banner & {useType: 'plate' | 'schoolSquare' | 'schoolSubsite' | 'home'; group?: string; order: number};
  }
}
