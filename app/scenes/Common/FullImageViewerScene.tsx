import {Image, StyleSheet, View} from 'react-native';
import {ImageViewer} from '@/app/components/ImageViewer';
import {NavBar} from '@/app/components/NavBar';
import {TouchButton} from '@/app/components/TouchButton';
import {Colors} from '@/app/constants/Theme';
import {Close} from '@/app/img';
import {pop, useScene} from '@/app/router';

declare module '@/app/router/sceneTable' {
  interface SceneProps {
    FULL_IMAGE_VIEWER: FullImageViewerProps;
  }
}

interface FullImageViewerProps {
  imageUrls?: {url: string}[];
  /** The picture that is shown first. */
  index?: number;
}

export default function FullImageViewerScene({imageUrls = [], index = 0}: FullImageViewerProps) {
  const {isShowing} = useScene();
  return (
    <View style={styles.page}>
      <ImageViewer imageUrls={imageUrls} index={index} onClick={() => isShowing() && pop()} />
      <NavBar isHideShadow leftView={<CloseButton />} containerStyle={styles.bar} />
    </View>
  );
}

const CloseButton = () => (
  <TouchButton changeOpacity onPress={() => pop()} accessibilityLabel="关闭" style={styles.close}>
    <Image source={Close} tintColor={Colors.white} />
  </TouchButton>
);

const styles = StyleSheet.create({
  page: {flex: 1, backgroundColor: Colors.black},
  bar: {backgroundColor: Colors.trans},
  close: {minWidth: 50, paddingVertical: 10, paddingLeft: 14},
});
