// What the first page is drawn with, and what begins once it stands. The browser's client has a file for it, named after
// this one (`scripts/build.mjs`).
import './cells/timeline/DynamicItem';
import './components/overlays/OverlayHost';
import './laterScenes';
import './router/HomeTabs';
import './scenes/About/updateVersion';
import './scenes/Find/FindIndexScene';
import './scenes/Home/HomeTabBar';
import {letMouseDrag} from './platform/mouseDrag';

letMouseDrag();
