import {smallImage} from '@/app/services/imageAddresses';

/** The URL of a picture's thumbnail. A picture that is still on the device keeps its URL. */
export const thumbnailUrl = (address: string, width?: number, height?: number): string =>
  /^https?:/.test(address) ? smallImage(address, width, height) : address;
