import {scene} from '@/app/router/sceneTable';
import type {RatoutForm} from '@/packages/common/contract/applies';

/** What is reported: an article, or an entry of a timeline. */
export interface Reported {
  /** Of the pages. */
  title?: string;
  feedId?: string;
  feedTitle?: string;
  feedOwnerId?: string;
  /** Of an entry. */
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
