import {laterScenes} from './laterScenes';
import {overlayKeys, stackKeys, tabKeys} from './router/sceneKeys';

test('every scene key has exactly one scene', () => {
  // the launch view is part of the first code, and the router itself shows the home tabs
  const keys = [...stackKeys, ...tabKeys, ...overlayKeys].filter(key => !['LAUNCH_VIEW', 'HOME_TABS'].includes(key));
  expect(laterScenes.map(({key}) => key).sort()).toEqual(keys.sort());
});
