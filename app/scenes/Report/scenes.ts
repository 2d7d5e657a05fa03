import {scene} from '@/app/router/sceneTable';
import type {RatoutForm} from '@/packages/common/contract/applies';

/** The reported article or timeline entry. */
export interface Reported {
  /** Title of the report pages. */
  title?: string;
  feedId?: string;
  feedTitle?: string;
  feedOwnerId?: string;
  /** The id of a timeline entry. */
  statusId?: string;
  ratoutType?: 'status';
}

declare module '@/app/router/sceneTable' {
  interface SceneProps {
    CHOOSE_REASON: Reported;
    REPORT_EDIT: Reported & {reason: string; reasonType: RatoutForm['type']};
  }
}

export const ReportScenes = [
  scene('CHOOSE_REASON', () => import('./ChooseReasonScene')),
  scene('REPORT_EDIT', () => import('./ReportEditScene')),
];
