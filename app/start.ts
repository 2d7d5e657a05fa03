import './environment/silence';
import {httpTransport} from '@/packages/common/cloud/httpTransport';
import {initLibrary} from '@/packages/common/cloud/library';
import {setClientInfo} from '@/packages/common/cloud/run';
import {fatal} from '@/packages/common/log';
import {configurePayments} from '@/packages/common/payOnce';
import {init as initMessaging} from '@/packages/messaging/init';
import {coreService} from '@/packages/user/coreService';
import {init as initUser} from '@/packages/user/init';
import {APPVERSION, LEAN, PERSIST_KEY_PREFIX} from './environment';
import {initSentry} from './environment/crashReporting';
import {captureException} from './platform/crashReports';
import {keepDeferredWorkGoing} from './platform/deferredWork';
import {getDeviceInfo} from './platform/deviceInfo';
import {firstPaint} from './platform/firstPaint';
import {keyValueStore} from './platform/keyValueStore';
import {PingppModule} from './platform/nativeModules';
import {osName} from './platform/os';
import {onUncaughtError} from './platform/uncaughtErrors';
import {AnalysisSingleton} from './services/analytics';
import {type AppStore, getStore, setPersistence, setStore} from './services/currentStore';
import {createAppStore} from './store/createAppStore';
import {AppPersistSetup} from './store/persistSetup';

/** Sets up what the first screen needs. Later steps use earlier ones, so their order matters. */
export function startApp(): AppStore {
  if (osName === 'ios') PingppModule.setDebugModel(false);
  else PingppModule.setDebug(false);
  PingppModule.getVersion(() => undefined);

  initSentry();
  onUncaughtError(reportUncaught);
  keepDeferredWorkGoing();

  const identity = {platform: osName, version: APPVERSION, deviceInfo: getDeviceInfo()};
  setClientInfo(identity);
  initUser({service: coreService, ...identity});
  initLibrary(LEAN, httpTransport, firstPaint);
  initMessaging({
    leancloud: {...LEAN},
    locateFile: async address => (await import('./platform/mediaFiles')).readableUrl(address),
  });

  configurePayments(keyValueStore, `${PERSIST_KEY_PREFIX}payment:`);

  const store = createAppStore();
  setStore(store);
  setPersistence(AppPersistSetup(store));
  AnalysisSingleton(store);
  return store;
}

/** Reports and logs an uncaught error. The app keeps running. */
function reportUncaught(error: unknown, isFatal?: boolean) {
  captureException(error, isFatal);
  try {
    getStore()?.dispatch(fatal(error, isFatal));
  } catch {
    // an error in the logging itself would be reported here again, without end
  }
}
