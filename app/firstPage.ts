// What the first page is drawn with. The browser's client has a file for it, named after this one (`scripts/build.mjs`).
import './cells/timeline/DynamicItem';
import './components/overlays/OverlayHost';
import './laterScenes';
import './router/HomeTabs';
import './scenes/Find/FindIndexScene';
import './scenes/Home/HomeTabBar';
