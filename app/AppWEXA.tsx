import {useEffect} from 'react';
import {Provider} from 'react-redux';
import {AppGlobalConfig} from './AppGlobalConfig';
import {AppFrame} from './components/AppFrame';
import {OverlayHost} from './components/overlays/OverlayHost';
import {UnderBoxes} from './components/overlays/UnderBoxes';
import {startCrashReports} from './platform/crashReports';
import {firstPaint} from './platform/firstPaint';
import {SceneRouter} from './router/SceneRouter';
import {loadFirstPage, scenes} from './routes';
import {startApp} from './start';

const store = startApp();
const AFTER_FIRST_SCREEN = 4000;

/** The root of the application. */
export function AppWEXA() {
  useEffect(() => {
    const config = new AppGlobalConfig(store);
    firstPaint.then(loadFirstPage);
    const timer = setTimeout(startCrashReports, AFTER_FIRST_SCREEN);
    return () => {
      clearTimeout(timer);
      config.onAppExit();
    };
  }, []);
  return (
    <Provider store={store as any}>
      <AppFrame>
        <UnderBoxes>
          <SceneRouter table={scenes} />
        </UnderBoxes>
        <OverlayHost />
      </AppFrame>
    </Provider>
  );
}
