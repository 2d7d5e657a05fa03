import {registerRootComponent} from 'expo';
import {createElement} from 'react';
import {AppRegistry} from 'react-native';
import {FirstInsets} from './app/platform/FirstInsets';
import {areInsetsKnown} from './app/platform/screen';

// builds for developing and testing also show the widgets, at ?gallery
if (process.env.EXPO_PUBLIC_GALLERY && globalThis.location?.search?.includes('gallery')) {
  import('./app/gallery/Gallery').then(({Gallery}) => registerRootComponent(Gallery));
} else {
  const load = () => (require('./app/AppWEXA') as typeof import('./app/AppWEXA')).AppWEXA;
  const AppWEXA = areInsetsKnown ? load() : () => createElement(FirstInsets, {load});
  AppRegistry.registerComponent('AppWEXA', () => AppWEXA);
  // flows open scenes by their keys
  if (process.env.EXPO_PUBLIC_GALLERY) Object.assign(globalThis, {router: require('./app/router')});
  // the name that the generated native projects open
  registerRootComponent(AppWEXA);
}
