import {showToast} from '@/app/components/overlays/Toast';
import {openAlbum, openCamera, type PickedImage, WHOLE_PICTURE} from '@/app/platform/imagePicker';

type Picked = (item: PickedImage) => void;

const pickBy =
  (name: string, open: typeof openAlbum) =>
  async (type: string | undefined, callback: Picked): Promise<void> => {
    try {
      const item = await open({...WHOLE_PICTURE, cropping: type !== 'video', withVideos: true});
      if (item) callback(item);
    } catch (error) {
      console.log(`ImagePickerUtils ${name} error:`, (error as Error)?.name);
      showToast({text: '请求异常，请重试'});
    }
  };

/** One picture or film of the camera; nothing comes when the user gives up. */
export const pickSingleWithCamera = pickBy('pickSingleWithCamera', openCamera);
/** The same out of the album. */
export const pickSingle = pickBy('pickSingle', openAlbum);
