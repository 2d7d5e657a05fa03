import {httpTransport} from '@/packages/common/cloud/httpTransport';
import {type BackendSettings, initLibrary} from '@/packages/common/cloud/library';
import {setClientInfo} from '@/packages/common/cloud/run';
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

/**
 * Initialises the package. A missing option leaves its setting as it is, except `service`: without it, the default
 * service is installed.
 */
export function init({leancloud, service, ...client}: UserOptions) {
  if (leancloud) initLibrary(leancloud, httpTransport);
  setClientInfo(client);
  serviceProvider.init(service);
}
