import {registerRootComponent} from 'expo';
import {createElement} from 'react';
import {AppRegistry} from 'react-native';
import {areInsetsKnown} from './app/platform/screen';
import {WaitForInsets} from './app/platform/WaitForInsets';

// builds for development and tests show all widgets at "?gallery"
if (process.env.EXPO_PUBLIC_GALLERY && globalThis.location?.search?.includes('gallery')) {
  import('./app/gallery/Gallery').then(({Gallery}) => registerRootComponent(Gallery));
} else {
  const load = () => (require('./app/AppWEXA') as typeof import('./app/AppWEXA')).AppWEXA;
  const AppWEXA = areInsetsKnown ? load() : () => createElement(WaitForInsets, {load});
  AppRegistry.registerComponent('AppWEXA', () => AppWEXA);
  // the browser tests open scenes through this global
  if (process.env.EXPO_PUBLIC_GALLERY) Object.assign(globalThis, {router: require('./app/router')});
  // registers the app under the name that the generated native projects start
  registerRootComponent(AppWEXA);
}
