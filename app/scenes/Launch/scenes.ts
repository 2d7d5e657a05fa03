import {scene} from '@/app/router/sceneTable';
import LaunchScene from './LaunchScene';

// imported directly instead of on demand, because it is the first screen
export const LaunchScenes = [scene('LAUNCH_VIEW', async () => ({default: LaunchScene}))];
