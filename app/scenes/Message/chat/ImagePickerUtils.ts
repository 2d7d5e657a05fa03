import {showToast} from '@/app/components/overlays/Toast';
import {openAlbum, openCamera, type PickedImage, WHOLE_PICTURE_OPTIONS} from '@/app/platform/imagePicker';

type Picked = (item: PickedImage) => void;

const pickBy =
  (name: string, open: typeof openAlbum) =>
  async (type: string | undefined, callback: Picked): Promise<void> => {
    try {
      const item = await open({...WHOLE_PICTURE_OPTIONS, cropping: type !== 'video', withVideos: true});
      if (item) callback(item);
    } catch (error) {
      console.log(`ImagePickerUtils ${name} error:`, (error as Error)?.name);
      showToast({text: '请求异常，请重试'});
    }
  };

/** Takes one picture or video with the camera. `callback` isn't called if the user cancels. */
export const pickSingleWithCamera = pickBy('pickSingleWithCamera', openCamera);
/** Like `pickSingleWithCamera`, but from the album. */
export const pickSingle = pickBy('pickSingle', openAlbum);
