import {useRef, useState} from 'react';
import {StyleSheet, View} from 'react-native';
import {CacheImage} from '@/app/components/CacheImage';
import {showToast} from '@/app/components/overlays/Toast';
import {MineDefaultBg, UserHomepageBackground} from '@/app/img';
import type {PickedImage} from '@/app/platform/imagePicker';
import {begin} from '@/app/services/currentStore';
import {uploadFile} from '@/app/services/upload';
import {isHere} from '@/packages/common/slices';
import type {ProfileProps} from './profileProps';

interface HeadPictureProps extends Pick<ProfileProps, 'certifiedTeacher'> {
  uri?: string;
}

/** At the top of somebody's page: a picture of his choice. */
export const HeadPicture = ({uri, certifiedTeacher}: HeadPictureProps) => (
  <>
    <CacheImage
      uri={uri}
      defaultSource={certifiedTeacher ? UserHomepageBackground : MineDefaultBg}
      style={StyleSheet.absoluteFill}
    />
    <View style={styles.veil} />
  </>
);

/** One that was just picked shows at once, and goes again when it can't be saved. */
export function useHeadPicture({userId, userDetail, updateUserDetailInfo}: ProfileProps) {
  const [picked, pick] = useState<string>();
  const latest = useRef('');
  async function change({mime, path}: PickedImage) {
    if (!mime.includes('image/')) return;
    latest.current = path;
    pick(path);
    const begun = begin();
    try {
      const {savedPos} = await uploadFile({mime, fileUri: path});
      // the user thought better of it meanwhile
      if (latest.current !== path) return;
      await updateUserDetailInfo({userId, detailInfo: {backgroundImg: savedPos}});
    } catch {
      pick(current => (current === path ? undefined : current));
      if (isHere(begun)) showToast({text: '网络错误'});
    }
  }
  return {picture: picked ?? userDetail?.backgroundImg, change};
}

const styles = StyleSheet.create({veil: {...StyleSheet.absoluteFill, backgroundColor: 'rgba(0, 0, 0, 0.2)'}});
