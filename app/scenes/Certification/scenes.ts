import {scene} from '@/app/router/sceneTable';

declare module '@/app/router/sceneTable' {
  interface SceneProps {
    APPLY_CERTIFICATION: {
      /** The teacher to be certified; certified ones speak for others, too. */
      userId: string;
    };
  }
}

export const CertificationScenes = [scene('APPLY_CERTIFICATION', () => import('./ApplyCertificationScene'))];
