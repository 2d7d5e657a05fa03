import type {ReactNode} from 'react';
import {StyleSheet, View} from 'react-native';
import {CloseControl} from '@/app/components/overlays/guidance/CloseControl';
import {guideCardStyle} from '@/app/components/overlays/guidance/cards';
import {Colors} from '@/app/constants/Theme';

/** A card over the dimmed scene below. */
export const CardPage = ({onClose, children}: {onClose: () => void; children: ReactNode}) => (
  <View style={styles.page}>
    <View style={guideCardStyle}>{children}</View>
    <CloseControl onPress={onClose} style={styles.close} />
  </View>
);

const styles = StyleSheet.create({
  page: {flex: 1, alignItems: 'center', justifyContent: 'center', backgroundColor: Colors.alphaBlack04},
  close: {position: 'absolute', top: '50%', marginTop: -(Number(guideCardStyle.height) / 2 + 40), marginLeft: 275},
});
