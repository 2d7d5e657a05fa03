import {smallImage} from '@/app/services/imageAddresses';

/** Where to read a small picture; one that lies on the device is taken as it is. */
export const pictureAddress = (address: string, width?: number, height?: number): string =>
  /^https?:/.test(address) ? smallImage(address, width, height) : address;
