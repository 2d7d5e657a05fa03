import {useState} from 'react';
import {showToast} from '@/app/components/overlays/Toast';
import type {Picture} from '@/app/components/pictures/imageLayouts';
import {uploadFile} from '@/app/services/upload';

/** The cover of a group that is being made: it is uploaded as soon as it is picked. */
export function useCoverUpload() {
  const [avatar, setAvatar] = useState('');
  const [isUploading, setUploading] = useState(false);

  async function upload({path = '', mime}: Picture) {
    // the last one isn't what shows any more
    setAvatar('');
    if (!path) return;
    setUploading(true);
    const uploaded = await uploadFile({mime, fileUri: path, onProgress: () => undefined}).catch(() => undefined);
    setUploading(false);
    if (uploaded) setAvatar(uploaded.savedPos);
    else showToast({text: '网络错误'});
  }
  return {avatar, isUploading, upload};
}
