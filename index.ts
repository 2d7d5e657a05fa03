import {registerRootComponent} from 'expo';
import {AppRegistry} from 'react-native';

// builds for developing and testing also show the widgets, at ?gallery
if (process.env.EXPO_PUBLIC_GALLERY && globalThis.location?.search?.includes('gallery')) {
  import('./app/gallery/Gallery').then(({Gallery}) => registerRootComponent(Gallery));
} else {
  const {AppWEXA} = require('./app/AppWEXA') as typeof import('./app/AppWEXA');
  AppRegistry.registerComponent('AppWEXA', () => AppWEXA);
  // flows open scenes by their keys
  if (process.env.EXPO_PUBLIC_GALLERY) Object.assign(globalThis, {router: require('./app/router')});
  // the name that the generated native projects open
  registerRootComponent(AppWEXA);
}
