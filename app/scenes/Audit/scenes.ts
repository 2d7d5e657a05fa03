import {scene} from '@/app/router/sceneTable';
import type {Decision} from '@/packages/common/contract/applies';
import type {approveApply} from '@/packages/content/actions/applies';

type Approval = Parameters<typeof approveApply>[0];

declare module '@/app/router/sceneTable' {
  interface SceneProps {
    /** The groups whose contributions the user decides about. */
    AUDIT_INDEX: {};
    AUDIT_HOME: {
      groupId: string;
      /** "plate" or "interest". */
      groupType: string;
      groupName?: string;
      group?: object;
      /** Another time begins anew. */
      askedAt?: number;
    };
    AUDIT_REJECT: Pick<Approval, 'applyType'> & {
      statusId?: string;
      groupType?: string;
      rejectContributeAction?: (params: Approval) => unknown;
      /** After any answer, also one that tells of a refusal; hears which scene the form is, to close that one. */
      rejectSuccessCallback?: (answer: Decision, sceneId: string) => void;
      /** Nothing was decided: what is asked for may be gone. */
      rejectFailedCallback?: () => void;
    };
  }
}

export const AuditScenes = [
  scene('AUDIT_INDEX', () => import('./AuditIndexView')),
  scene('AUDIT_HOME', () => import('./AuditHomeWrapper')),
  scene('AUDIT_REJECT', () => import('./AuditRejectView')),
];
