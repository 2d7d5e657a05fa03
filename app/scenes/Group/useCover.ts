import {useState} from 'react';
import {showToast} from '@/app/components/overlays/Toast';
import type {Picture} from '@/app/components/pictures/imageLayouts';
import {whileHere} from '@/app/services/currentStore';
import {uploadFile} from '@/app/services/upload';
import {outcome} from '@/packages/common/outcome';

/** The cover of a new column or class: uploaded as soon as it is picked. */
export function useCover() {
  /** Its address in the storage. */
  const [avatar, setAvatar] = useState('');
  const [animating, setAnimating] = useState(false);
  // with each the field begins anew, or it would show a picture that isn't the cover
  const [failures, setFailures] = useState(0);

  async function upload({mime, path = ''}: Picture) {
    setAnimating(true);
    const uploaded = await whileHere(outcome(uploadFile, {mime, fileUri: path}));
    if (uploaded?.ok) setAvatar(uploaded.value.savedPos);
    else {
      if (uploaded) showToast({text: '网络错误'});
      setFailures(count => count + 1);
    }
    setAnimating(false);
  }
  return {avatar, animating, failures, upload};
}
