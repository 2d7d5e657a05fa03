import type {DeviceInfo} from '@/packages/common/contract';

const browser = () => /(Edg|Firefox|Chrome|Safari)\/([\d.]+)/.exec(globalThis.navigator?.userAgent ?? '');

export const getDeviceInfo = (): DeviceInfo => ({
  os_version: browser()?.[2],
  device_model: 'browser',
  device_brand: browser()?.[1],
});

const NAME = 'wexa-device';

export async function getUniqueId(): Promise<string> {
  const known = localStorage.getItem(NAME);
  if (known) return known;
  const id = crypto.getRandomValues(new Uint32Array(4)).join('');
  localStorage.setItem(NAME, id);
  return id;
}
