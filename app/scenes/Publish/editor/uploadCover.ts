import type {PickedImage} from '@/app/platform/imagePicker';
import type {PublishValue} from '@/app/services/publishing';
import {uploadFile} from '@/app/services/upload';

interface CoverWork {
  value: () => PublishValue;
  /** After each change of the cover. */
  tell: (address: string) => void;
  /** In the page; 0 begins, 100 ends. */
  show: (address: string, percent: number) => void;
}

/** Takes a picked picture as the cover and uploads it. Another may be chosen meanwhile, or none. */
export async function uploadCover({mime, path}: PickedImage, {value, tell, show}: CoverWork) {
  const isWanted = () => value().cover.localPath === path;
  value().cover = {localPath: path, url: ''};
  tell(path);
  show(path, 0);
  const {savedPos} = await uploadFile({
    mime,
    fileUri: path,
    onProgress: ({percent}) => isWanted() && show(path, percent),
  });
  if (!isWanted()) return;
  value().cover = {localPath: path, url: savedPos};
  tell(savedPos);
  show(savedPos, 100);
}
