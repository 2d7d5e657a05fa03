import {httpTransport} from '@/packages/common/cloud/httpTransport';
import {type BackendSettings, initLibrary} from '@/packages/common/cloud/library';
import {setClientInfo} from '@/packages/common/cloud/run';
import type {DeviceInfo} from '@/packages/common/contract';
import {init as initUser} from '@/packages/user/init';

export interface ContentOptions {
  leancloud?: BackendSettings;
  version?: string;
  platform?: string;
  deviceInfo?: DeviceInfo;
}

/** Initialises the package. Settings that aren't given stay as they are. */
export function init({leancloud, ...client}: ContentOptions) {
  if (leancloud) {
    initLibrary(leancloud, httpTransport);
    initUser({});
  }
  setClientInfo(client);
}
