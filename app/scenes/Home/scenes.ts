import {scene} from '@/app/router/sceneTable';

/** The publish tab is never shown: its icon opens the choice of what to write. */
const Nothing = () => null;

export const HomeScenes = [scene('PUBLISH_INDEX', async () => ({default: Nothing}))];
