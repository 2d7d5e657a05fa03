import {laterScenes} from './laterScenes';
import {overlayKeys, stackKeys, tabKeys} from './router/sceneKeys';

test('every key has one page', () => {
  // the launch view comes with the application, and the stack itself stands for the home tabs
  const keys = [...stackKeys, ...tabKeys, ...overlayKeys].filter(key => !['LAUNCH_VIEW', 'HOME_TABS'].includes(key));
  expect(laterScenes.map(({key}) => key).sort()).toEqual(keys.sort());
});
