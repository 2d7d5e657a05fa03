import {overlayKeys, stackKeys, tabKeys} from './router/sceneKeys';
import {scenes} from './routes';

test('every key has one page', () => {
  // the stack itself stands for the home tabs
  const keys = [...stackKeys, ...tabKeys, ...overlayKeys].filter(key => key !== 'HOME_TABS');
  expect(scenes.scenes.map(({key}) => key).sort()).toEqual(keys.sort());
});
