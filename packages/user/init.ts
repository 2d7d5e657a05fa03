import {httpTransport} from '@/packages/common/cloud/httpTransport';
import {type BackendSettings, initLibrary} from '@/packages/common/cloud/library';
import {setClient} from '@/packages/common/cloud/run';
import type {DeviceInfo} from '@/packages/common/contract';
import './coreService';
import {serviceProvider, type UserService} from './serviceProvider';

export interface UserOptions {
  leancloud?: BackendSettings;
  version?: string;
  platform?: string;
  deviceInfo?: DeviceInfo;
  service?: UserService;
}

/** Prepares the package; what isn't given stays as it was, but for the service. */
export function init({leancloud, service, ...client}: UserOptions) {
  if (leancloud) initLibrary(leancloud, httpTransport);
  setClient(client);
  serviceProvider.init(service);
}
