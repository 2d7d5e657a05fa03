// The code that the first page needs. The build for browsers puts it into a file named after this one: see
// `scripts/build.mjs`.
import './cells/timeline/DynamicItem';
import './components/overlays/OverlayHost';
import './laterScenes';
import './router/HomeTabs';
import './scenes/About/updateVersion';
import './scenes/Find/FindIndexScene';
import './scenes/Home/HomeTabBar';
import {enableMouseDrag} from './platform/mouseDrag';

enableMouseDrag();
