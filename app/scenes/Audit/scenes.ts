import {scene} from '@/app/router/sceneTable';
import type {ApplyResult} from '@/packages/common/contract/applies';
import type {approveApply} from '@/packages/content/actions/applies';

type Approval = Parameters<typeof approveApply>[0];

declare module '@/app/router/sceneTable' {
  interface SceneProps {
    /** The groups whose contributions the user approves or rejects. */
    AUDIT_INDEX: {};
    AUDIT_HOME: {
      groupId: string;
      /** "plate" or "interest". */
      groupType: string;
      groupName?: string;
      group?: object;
      /** When the page was requested, in milliseconds. A new value reloads a page that is already open. */
      askedAt?: number;
    };
    AUDIT_REJECT: Pick<Approval, 'applyType'> & {
      statusId?: string;
      groupType?: string;
      rejectContributeAction?: (params: Approval) => unknown;
      /** Called after any response, even with an error code. The callback can close the form by its `sceneId`. */
      rejectSuccessCallback?: (answer: ApplyResult, sceneId: string) => void;
      /** Called if the request failed. The list should then reload, because the contribution may no longer exist. */
      rejectFailedCallback?: () => void;
    };
  }
}

export const AuditScenes = [
  scene('AUDIT_INDEX', () => import('./AuditIndexView')),
  scene('AUDIT_HOME', () => import('./AuditHomeWrapper')),
  scene('AUDIT_REJECT', () => import('./AuditRejectView')),
];
