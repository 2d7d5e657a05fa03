import type {Ref} from 'react';
import {
  openAlbum,
  openCamera,
  type PickedImage,
  type PickOptions,
  SQUARE_PICTURE_OPTIONS,
  WHOLE_PICTURE_OPTIONS,
} from '@/app/platform/imagePicker';
import {type ActionSheetHandle, openActionSheet} from '../menus/actionSheet';
import {showToast} from '../overlays/Toast';
import {useHandle} from '../useHandle';

interface ImageSheetProps {
  callback: (image: PickedImage) => void;
  /** Called with true when the camera or the album opens, and with false when it has closed. */
  onPicking?: (isPicking: boolean) => void;
  /** Only the string "false" leaves the picture uncropped. */
  isCrop?: string;
  /** Called when the user picks. If it returns true, the picture isn't cropped to a square automatically. */
  isForText?: () => boolean;
  includeBase64?: boolean;
  buttons?: string[];
  /** Also offers the videos of the album: the owner has to check `mime`. */
  withVideos?: boolean;
  ref?: Ref<ActionSheetHandle>;
}

/**
 * Lets the user take a photo or choose one from the album. The owner opens it with `ref.current.actionSheet.show()`.
 */
export function ImageSheet({
  callback,
  onPicking,
  isCrop = 'true',
  isForText,
  includeBase64 = false,
  buttons = ['拍照', '从相册选取', '取消'],
  withVideos,
  ref,
}: ImageSheetProps) {
  const pick = (picker: (options: PickOptions) => Promise<PickedImage | undefined>) => async () => {
    const usual = isForText?.() ? WHOLE_PICTURE_OPTIONS : SQUARE_PICTURE_OPTIONS;
    const options = {...usual, cropping: isCrop !== 'false', includeBase64, withVideos};
    onPicking?.(true);
    const image = await picker(options).catch(error => {
      console.warn('No picture could be picked', error);
      showToast({text: '请求异常，请重试'});
    });
    onPicking?.(false);
    if (image) callback(image);
  };
  useHandle(ref, {actionSheet: {show: () => openActionSheet(buttons, [pick(openCamera), pick(openAlbum)])}});
  return null;
}
