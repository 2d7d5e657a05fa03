import {useEffect} from 'react';
import {Provider} from 'react-redux';
import {AppGlobalConfig} from './AppGlobalConfig';
import {AppFrame} from './components/AppFrame';
import {OverlayHost} from './components/overlays/OverlayHost';
import {startCrashReports} from './platform/crashReports';
import {SceneRouter} from './router/SceneRouter';
import {loadFirstPage, scenes} from './routes';
import {startApp} from './start';

const store = startApp();
const ONCE_LAUNCHED = 500;
const AFTER_FIRST_SCREEN = 4000;

/** The root of the application. */
export function AppWEXA() {
  useEffect(() => {
    const config = new AppGlobalConfig(store);
    const timers = [setTimeout(loadFirstPage, ONCE_LAUNCHED), setTimeout(startCrashReports, AFTER_FIRST_SCREEN)];
    return () => {
      timers.forEach(clearTimeout);
      config.onAppExit();
    };
  }, []);
  return (
    <Provider store={store as any}>
      <AppFrame>
        <SceneRouter table={scenes} />
        <OverlayHost />
      </AppFrame>
    </Provider>
  );
}
