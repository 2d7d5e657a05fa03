import {useState} from 'react';
import {showToast} from '@/app/components/overlays/Toast';
import type {Picture} from '@/app/components/pictures/imageLayouts';
import {ifSameUser} from '@/app/services/currentStore';
import {uploadFile} from '@/app/services/upload';
import {outcome} from '@/packages/common/outcome';

/** Uploads the cover of a new column or class as soon as the user has picked it. */
export function useCoverUpload() {
  /** The URL of the uploaded cover. */
  const [avatar, setAvatar] = useState('');
  const [animating, setAnimating] = useState(false);
  // key of the picture field: each failure remounts it, because it would show a picture that wasn't uploaded
  const [failures, setFailures] = useState(0);

  async function upload({mime, path = ''}: Picture) {
    setAnimating(true);
    const uploaded = await ifSameUser(outcome(uploadFile, {mime, fileUri: path}));
    if (uploaded?.ok) setAvatar(uploaded.value.savedPos);
    else {
      if (uploaded) showToast({text: '网络错误'});
      setFailures(count => count + 1);
    }
    setAnimating(false);
  }
  return {avatar, animating, failures, upload};
}
