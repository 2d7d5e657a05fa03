import type {ImageManipulatorContext} from 'expo-image-manipulator';
import {
  getPendingResultAsync,
  type ImagePickerAsset,
  launchCameraAsync,
  launchImageLibraryAsync,
  requestCameraPermissionsAsync,
} from 'expo-image-picker';

export interface PickedImage {
  /** Where it lies on the device. */
  path: string;
  mime: string;
  width: number;
  height: number;
  /** In Base64, when asked for. */
  data?: string;
}

export interface PickOptions {
  width: number;
  height: number;
  cropping?: boolean;
  /** Where nobody could choose a part, all of it stays, at most as wide as `width`. */
  keepsWhole?: boolean;
  includeBase64?: boolean;
  withVideos?: boolean;
}

/** A square, which is what covers show. */
export const USUAL_PICTURE = {width: 750, height: 750, cropping: true};
/** For texts and chats. */
export const WHOLE_PICTURE = {...USUAL_PICTURE, keepsWhole: true};

/** Nothing comes of a pick that the user gives up, or of a camera that he doesn't allow. */
export async function openCamera(options: PickOptions): Promise<PickedImage | undefined> {
  const {granted} = await requestCameraPermissionsAsync();
  return granted ? pickWith(launchCameraAsync, {...options, withVideos: false}) : undefined;
}

export const openAlbum = (options: PickOptions) => pickWith(launchImageLibraryAsync, options);

const TRIES = 3;
const PAUSE = 700;

/**
 * What somebody picked while Android ended the application. Where only its window had gone, the module hands it over a
 * moment after the new start, once. Otherwise the module has forgotten it; the camera's photo still lies in its folder,
 * as does one that was followed by another pick.
 */
export async function lostPick(options: PickOptions, since: number, until?: number): Promise<PickedImage | undefined> {
  for (let tries = 0; tries < TRIES && !until; tries += 1) {
    const result = await getPendingResultAsync();
    if (result) return 'assets' in result ? take(result.assets?.[0], options) : undefined;
    await new Promise(resolve => setTimeout(resolve, PAUSE));
  }
  const {photoSince} = await import('./mediaFiles');
  const uri = await photoSince(since, until);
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
    // a photo as it was taken is a text of many megabytes; what is cropped gets a smaller one below
    base64: includeBase64 && !cropping,
  });
  return take(assets?.[0], options);
}

async function take(asset: ImagePickerAsset | undefined, options: PickOptions) {
  if (!asset) return;
  const isRedrawn = options.cropping || CAMERA_FORMAT.test(asset.mimeType ?? '');
  return isRedrawn && asset.type !== 'video' ? redraw(asset, options) : picked(asset);
}

/** Many phones keep their photos so; browsers and older phones can't show them. */
const CAMERA_FORMAT = /^image\/hei[cf]/;

const picked = ({uri, mimeType, width, height, base64}: ImagePickerAsset): PickedImage => ({
  path: uri,
  mime: mimeType ?? 'image/jpeg',
  width,
  height,
  data: base64 ?? undefined,
});

/** The middle of the picture. On phones the user has already chosen a part of that shape; the browser can't ask. */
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

/** All of the picture, or of the part that the user has chosen. */
function narrow(context: ImageManipulatorContext, asset: ImagePickerAsset, {width}: PickOptions) {
  if (asset.width > width) context.resize({width});
}

async function redraw(asset: ImagePickerAsset, options: PickOptions): Promise<PickedImage> {
  const {ImageManipulator, SaveFormat} = await import('expo-image-manipulator');
  const context = ImageManipulator.manipulate(asset.uri);
  if (options.cropping) (options.keepsWhole ? narrow : crop)(context, asset, options);
  const image = await context.renderAsync();
  // only PNG keeps what is transparent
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
