import {scene} from '@/app/router/sceneTable';

export const LaunchScenes = [scene('LAUNCH_VIEW', () => import('./LaunchScene'))];
