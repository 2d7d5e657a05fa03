import type {Ref} from 'react';
import {
  openAlbum,
  openCamera,
  type PickedImage,
  type PickOptions,
  USUAL_PICTURE,
  WHOLE_PICTURE,
} from '@/app/platform/imagePicker';
import {type ActionSheetHandle, openActionSheet} from '../menus/actionSheet';
import {showToast} from '../overlays/Toast';
import {useHandle} from '../useHandle';

interface ImageSheetProps {
  callback: (image: PickedImage) => void;
  /** Camera or album opens, or has closed. */
  onPicking?: (isPicking: boolean) => void;
  /** Only the text "false" leaves the picture as it is. */
  isCrop?: string;
  /** Asked at the press: a picture within a text loses nothing that its user didn't cut away. */
  isForText?: () => boolean;
  includeBase64?: boolean;
  buttons?: string[];
  /** Offers the album's films too; whoever asks for them has to look at `mime`. */
  withVideos?: boolean;
  ref?: Ref<ActionSheetHandle>;
}

/** Asks for a photo or a picture of the album; its owner opens it with `ref.current.actionSheet.show()`. */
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
    const usual = isForText?.() ? WHOLE_PICTURE : USUAL_PICTURE;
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
