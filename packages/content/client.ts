import {httpTransport} from '@/packages/common/cloud/httpTransport';
import {type BackendSettings, initLibrary} from '@/packages/common/cloud/library';
import {setClient} from '@/packages/common/cloud/run';
import type {DeviceInfo} from '@/packages/common/contract';
import {init as initUser} from '@/packages/user/init';

export interface ContentOptions {
  leancloud?: BackendSettings;
  version?: string;
  platform?: string;
  deviceInfo?: DeviceInfo;
}

/** Prepares the package; what isn't given stays as it was. */
export function init({leancloud, ...client}: ContentOptions) {
  if (leancloud) {
    initLibrary(leancloud, httpTransport);
    initUser({});
  }
  setClient(client);
}
