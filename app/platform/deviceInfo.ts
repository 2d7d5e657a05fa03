import * as Application from 'expo-application';
import * as Device from 'expo-device';
import type {DeviceInfo} from '@/packages/common/contract';
import {osName} from './os';

export const getDeviceInfo = (): DeviceInfo => ({
  os_version: Device.osVersion ?? undefined,
  device_model: Device.modelName ?? undefined,
  device_brand: Device.brand ?? undefined,
});

/** An id that stays the same while the app is installed. */
export async function getUniqueId(): Promise<string> {
  const id = osName === 'ios' ? await Application.getIosIdForVendorAsync() : Application.getAndroidId();
  return id ?? '';
}
