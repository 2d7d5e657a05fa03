import type {ImageManipulatorContext} from 'expo-image-manipulator';
import {
  getPendingResultAsync,
  type ImagePickerAsset,
  launchCameraAsync,
  launchImageLibraryAsync,
  requestCameraPermissionsAsync,
} from 'expo-image-picker';

export interface PickedImage {
  /** The URI of the file. */
  path: string;
  mime: string;
  width: number;
  height: number;
  /** Base64, if `includeBase64` is set. */
  data?: string;
}

export interface PickOptions {
  width: number;
  height: number;
  cropping?: boolean;
  /**
   * Scales the picture down to `width`, instead of cropping it to `width` and `height`. On phones, the user can still
   * crop it.
   */
  keepsWhole?: boolean;
  includeBase64?: boolean;
  withVideos?: boolean;
}

/** For covers and users' pictures: cropped to a square. */
export const SQUARE_PICTURE_OPTIONS = {width: 750, height: 750, cropping: true};
/** For articles and chats. */
export const WHOLE_PICTURE_OPTIONS = {...SQUARE_PICTURE_OPTIONS, keepsWhole: true};

/** Returns undefined if the user cancels, or doesn't allow the camera. */
export async function openCamera(options: PickOptions): Promise<PickedImage | undefined> {
  const {granted} = await requestCameraPermissionsAsync();
  return granted ? pickWith(launchCameraAsync, {...options, withVideos: false}) : undefined;
}

export const openAlbum = (options: PickOptions) => pickWith(launchImageLibraryAsync, options);

const TRIES = 3;
const PAUSE = 700;

/**
 * Finds a picture that the user picked while Android had closed the app. `since` is the time when the picker opened,
 * `until` the time when it opened for the next picture, if it did.
 */
export async function recoverPickedImage(
  options: PickOptions,
  since: number,
  until?: number,
): Promise<PickedImage | undefined> {
  // the picker only returns the last picture, a moment after the restart, and only if the app's process has survived
  for (let tries = 0; tries < TRIES && !until; tries += 1) {
    const result = await getPendingResultAsync();
    if (result) return 'assets' in result ? take(result.assets?.[0], options) : undefined;
    await new Promise(resolve => setTimeout(resolve, PAUSE));
  }
  // a photo may still be in the camera's folder; a picture from the album can't be found any more
  const {findLostCameraPhoto} = await import('./mediaFiles');
  const uri = await findLostCameraPhoto(since, until);
  if (!uri) return;
  const {ImageManipulator} = await import('expo-image-manipulator');
  const {width, height} = await ImageManipulator.manipulate(uri).renderAsync();
  return take({uri, width, height}, options);
}

async function pickWith(launch: typeof launchImageLibraryAsync, options: PickOptions) {
  const {width, height, cropping, includeBase64, withVideos} = options;
  const {assets} = await launch({
    mediaTypes: withVideos ? ['images', 'videos'] : ['images'],
    allowsEditing: cropping,
    aspect: [width, height],
    // a picture that is cropped is encoded afterwards, in `redraw`: the original would have many megabytes of Base64
    base64: includeBase64 && !cropping,
  });
  return take(assets?.[0], options);
}

async function take(asset: ImagePickerAsset | undefined, options: PickOptions) {
  if (!asset) return;
  const isRedrawn = options.cropping || CAMERA_FORMAT.test(asset.mimeType ?? '');
  return isRedrawn && asset.type !== 'video' ? redraw(asset, options) : picked(asset);
}

/** HEIC: many phones store photos in this format, which browsers and older phones can't show. */
const CAMERA_FORMAT = /^image\/hei[cf]/;

const picked = ({uri, mimeType, width, height, base64}: ImagePickerAsset): PickedImage => ({
  path: uri,
  mime: mimeType ?? 'image/jpeg',
  width,
  height,
  data: base64 ?? undefined,
});

/**
 * Crops to the middle of the picture, in the shape of `width` and `height`. On phones, the user has already chosen a
 * part in this shape; browsers offer no choice.
 */
function crop(context: ImageManipulatorContext, asset: ImagePickerAsset, {width, height}: PickOptions) {
  const scale = Math.min(asset.width / width, asset.height / height);
  const part = {width: Math.round(width * scale), height: Math.round(height * scale)};
  context.crop({
    ...part,
    originX: Math.floor((asset.width - part.width) / 2),
    originY: Math.floor((asset.height - part.height) / 2),
  });
  if (scale > 1) context.resize({width, height});
}

/** Reduces the picture to `width`, without cropping more than the user has chosen. */
function narrow(context: ImageManipulatorContext, asset: ImagePickerAsset, {width}: PickOptions) {
  if (asset.width > width) context.resize({width});
}

async function redraw(asset: ImagePickerAsset, options: PickOptions): Promise<PickedImage> {
  const {ImageManipulator, SaveFormat} = await import('expo-image-manipulator');
  const context = ImageManipulator.manipulate(asset.uri);
  if (options.cropping) (options.keepsWhole ? narrow : crop)(context, asset, options);
  const image = await context.renderAsync();
  // of the two formats, only PNG supports transparency
  const format = asset.mimeType === 'image/png' ? SaveFormat.PNG : SaveFormat.JPEG;
  const saved = await image.saveAsync({format, compress: 0.9, base64: options.includeBase64});
  return {
    path: saved.uri,
    mime: `image/${format}`,
    width: saved.width,
    height: saved.height,
    data: saved.base64,
  };
}
