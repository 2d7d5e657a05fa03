type Address = string | null | undefined;

/** Whether a picture is only on this device, where the backend's image service can't resize it. */
export const isLocalPicture = (url: Address) => /^(data|blob|file):/.test(url ?? '');

/**
 * Returns the URL of a thumbnail. `width` and `height` are in points, and the thumbnail has two pixels for each. With
 * `crop` it is cut to exactly this size.
 */
export function LCThumbnailImageMogr(url: Address, width?: number, height?: number, crop?: boolean): string {
  if (!url || !width || !height || width < 0 || height < 0) return '';
  if (isLocalPicture(url)) return url;
  // The image service refuses fractions of a pixel.
  const size = `${Math.round(2 * width)}x${Math.round(2 * height)}`;
  return crop
    ? `${url}?imageMogr2/thumbnail/!${size}r/gravity/Center/crop/${size}/interlace/1`
    : `${url}?imageMogr2/thumbnail/${size}/interlace/1`;
}

/** Returns the URL of a thumbnail. By default, it is cropped to a square of 120 points. */
export const smallImage = (url: Address, width = 120, height = 120, crop = true, _unused?: unknown) =>
  LCThumbnailImageMogr(url, width, height, crop);

export const thumbnailImageUrl = (url: Address, width?: number, height?: number, crop = true) =>
  LCThumbnailImageMogr(url, width, height, crop);

/** Returns the URL of a picture with the given height in pixels. Despite its name, the function needs the height. */
export const thumbnailImageWithoutHeight = (url: Address, height?: number, format = 'jpeg') =>
  url && height && height > 0 ? `${url}?imageView/0/h/${Math.round(height)}/q/100/format/${format}` : undefined;
