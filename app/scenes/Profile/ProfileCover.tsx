import {useRef, useState} from 'react';
import {StyleSheet, View} from 'react-native';
import {CacheImage} from '@/app/components/CacheImage';
import {showToast} from '@/app/components/overlays/Toast';
import {MineDefaultBg, UserHomepageBackground} from '@/app/img';
import type {PickedImage} from '@/app/platform/imagePicker';
import {captureState} from '@/app/services/currentStore';
import {uploadFile} from '@/app/services/upload';
import {isSameUser} from '@/packages/common/slices';
import type {ProfileProps} from './profileProps';

interface ProfileCoverProps extends Pick<ProfileProps, 'certifiedTeacher'> {
  uri?: string;
}

/** The cover picture at the top of a profile. */
export const ProfileCover = ({uri, certifiedTeacher}: ProfileCoverProps) => (
  <>
    <CacheImage
      uri={uri}
      defaultSource={certifiedTeacher ? UserHomepageBackground : MineDefaultBg}
      style={StyleSheet.absoluteFill}
    />
    <View style={styles.veil} />
  </>
);

/** Shows a picked cover at once, and the old one again if the new one can't be saved. */
export function useProfileCover({userId, userDetail, updateUserDetailInfo}: ProfileProps) {
  const [picked, pick] = useState<string>();
  const latest = useRef('');
  async function change({mime, path}: PickedImage) {
    if (!mime.includes('image/')) return;
    latest.current = path;
    pick(path);
    const atStart = captureState();
    try {
      const {savedPos} = await uploadFile({mime, fileUri: path});
      // the user has picked another picture meanwhile
      if (latest.current !== path) return;
      await updateUserDetailInfo({userId, detailInfo: {backgroundImg: savedPos}});
    } catch {
      pick(current => (current === path ? undefined : current));
      if (isSameUser(atStart)) showToast({text: '网络错误'});
    }
  }
  return {picture: picked ?? userDetail?.backgroundImg, change};
}

const styles = StyleSheet.create({veil: {...StyleSheet.absoluteFill, backgroundColor: 'rgba(0, 0, 0, 0.2)'}});
