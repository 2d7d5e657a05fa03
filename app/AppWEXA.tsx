import {useEffect} from 'react';
import {Provider} from 'react-redux';
import {useLazyModule} from '@/packages/common/useLazyModule';
import {AppGlobalConfig} from './AppGlobalConfig';
import {AppFrame} from './components/AppFrame';
import {InertBehindModal} from './components/overlays/InertBehindModal';
import {startCrashReports} from './platform/crashReports';
import {firstPaint} from './platform/firstPaint';
import {SceneRouter} from './router/SceneRouter';
import {preloadFirstTab, preloadMineTab, scenes} from './routes';
import {startApp} from './start';

const store = startApp();
const AFTER_FIRST_SCREEN = 4000;
const TRY_AGAIN_AFTER = 2000;

/**
 * Loads the overlays right after the first screen, not when they are needed: toasts must also show without a network.
 */
async function loadOverlays(): Promise<typeof import('./components/overlays/OverlayHost')> {
  await firstPaint;
  try {
    return await import('./components/overlays/OverlayHost');
  } catch {
    await new Promise(resolve => setTimeout(resolve, TRY_AGAIN_AFTER));
    return loadOverlays();
  }
}

function Overlays() {
  const {value} = useLazyModule(loadOverlays);
  return value && <value.OverlayHost />;
}

export function AppWEXA() {
  useEffect(() => {
    const config = new AppGlobalConfig(store);
    const firstPage = firstPaint.then(preloadFirstTab);
    const timer = setTimeout(() => {
      startCrashReports();
      firstPage.then(preloadMineTab);
    }, AFTER_FIRST_SCREEN);
    return () => {
      clearTimeout(timer);
      config.onAppExit();
    };
  }, []);
  return (
    <Provider store={store as any}>
      <AppFrame>
        <InertBehindModal>
          <SceneRouter table={scenes} />
        </InertBehindModal>
        <Overlays />
      </AppFrame>
    </Provider>
  );
}
