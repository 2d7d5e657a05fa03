import type {ImageManipulatorContext} from 'expo-image-manipulator';
import {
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
  includeBase64?: boolean;
  withVideos?: boolean;
}

/** Nothing comes of a pick that the user gives up, or of a camera that he doesn't allow. */
export async function openCamera(options: PickOptions): Promise<PickedImage | undefined> {
  const {granted} = await requestCameraPermissionsAsync();
  return granted ? pickWith(launchCameraAsync, {...options, withVideos: false}) : undefined;
}

export const openAlbum = (options: PickOptions) => pickWith(launchImageLibraryAsync, options);

async function pickWith(launch: typeof launchImageLibraryAsync, options: PickOptions) {
  const {width, height, cropping, includeBase64, withVideos} = options;
  const {assets} = await launch({
    mediaTypes: withVideos ? ['images', 'videos'] : ['images'],
    allowsEditing: cropping,
    aspect: [width, height],
    // a photo as it was taken is a text of many megabytes; what is cropped gets a smaller one below
    base64: includeBase64 && !cropping,
  });
  const asset = assets?.[0];
  if (!asset) return;
  const isRedrawn = cropping || CAMERA_FORMAT.test(asset.mimeType ?? '');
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

async function redraw(asset: ImagePickerAsset, options: PickOptions): Promise<PickedImage> {
  const {ImageManipulator, SaveFormat} = await import('expo-image-manipulator');
  const context = ImageManipulator.manipulate(asset.uri);
  if (options.cropping) crop(context, asset, options);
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
