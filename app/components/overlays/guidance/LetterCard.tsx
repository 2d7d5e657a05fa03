import {Image, ImageBackground, StyleSheet, View} from 'react-native';
import {TouchButton} from '@/app/components/TouchButton';
import {HomeLetterOpen, HomeLetterPop} from '@/app/img';
import {CloseControl} from './CloseControl';
import type {GuidanceContentProps} from './types';

/** An invitation to read, in the shape of a letter. */
export const LetterCard = ({onSure, onCancel}: GuidanceContentProps) => (
  <View style={styles.page}>
    <ImageBackground source={HomeLetterPop} resizeMode="contain" style={styles.letter}>
      <TouchButton changeOpacity accessibilityLabel="打开" onPress={() => onSure()}>
        <Image source={HomeLetterOpen} resizeMode="contain" style={styles.open} />
      </TouchButton>
    </ImageBackground>
    <View style={styles.gap} />
    <CloseControl onPress={onCancel} />
  </View>
);

const styles = StyleSheet.create({
  page: {flex: 1, alignItems: 'center'},
  letter: {width: 288, height: 318, paddingBottom: 34, alignItems: 'center', justifyContent: 'flex-end'},
  open: {width: 93, height: 40},
  gap: {flexGrow: 1},
});
