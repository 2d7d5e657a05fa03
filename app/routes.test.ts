import {laterScenes} from './laterScenes';
import {overlayKeys, stackKeys, tabKeys} from './router/sceneKeys';

test('every scene key has exactly one scene', () => {
  // `laterScenes` lacks these two: the launch view is loaded with the app's first code, and the router shows the home
  // tabs
  const keys = [...stackKeys, ...tabKeys, ...overlayKeys].filter(key => !['LAUNCH_VIEW', 'HOME_TABS'].includes(key));
  expect(laterScenes.map(({key}) => key).sort()).toEqual(keys.sort());
});
