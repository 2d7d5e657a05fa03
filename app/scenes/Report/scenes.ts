import {scene} from '@/app/router/sceneTable';
import type {ArticleReportForm} from '@/packages/common/contract/applies';

/** The reported article or timeline entry. */
export interface ReportedContent {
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
    CHOOSE_REASON: ReportedContent;
    REPORT_EDIT: ReportedContent & {reason: string; reasonType: ArticleReportForm['type']};
  }
}

export const ReportScenes = [
  scene('CHOOSE_REASON', () => import('./ChooseReasonScene')),
  scene('REPORT_EDIT', () => import('./ReportEditScene')),
];
