import {scene} from '@/app/router/sceneTable';

declare module '@/app/router/sceneTable' {
  interface SceneProps {
    APPLY_CERTIFICATION: {
      /** The teacher to be certified. Certified teachers can also apply for others. */
      userId: string;
    };
  }
}

export const CertificationScenes = [scene('APPLY_CERTIFICATION', () => import('./ApplyCertificationScene'))];
