import {scene} from '@/app/router/sceneTable';
import LaunchScene from './LaunchScene';

// the first screen: it comes with the application itself
export const LaunchScenes = [scene('LAUNCH_VIEW', async () => ({default: LaunchScene}))];
