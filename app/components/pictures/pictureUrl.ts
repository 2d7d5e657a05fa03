import {smallImage} from '@/app/services/imageAddresses';

/** The address of a thumbnail. A picture on the device keeps its address. */
export const pictureUrl = (address: string, width?: number, height?: number): string =>
  /^https?:/.test(address) ? smallImage(address, width, height) : address;
