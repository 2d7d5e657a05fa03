import {Image, StyleSheet, Text, View} from 'react-native';
import {Divider} from '@/app/components/Divider';
import {TouchButton} from '@/app/components/TouchButton';
import {Colors, Sizes} from '@/app/constants/Theme';
import {ArrowRightGrey} from '@/app/img';

interface AreaBarProps {
  text: string;
  isUnknown?: boolean;
  button?: string;
  onPress: () => void;
  onButton: () => void;
}

/** The area whose schools are listed. A tap chooses another one. */
export const AreaBar = ({text, isUnknown, button, onPress, onButton}: AreaBarProps) => (
  <View style={styles.block}>
    <View style={styles.bar}>
      <TouchButton changeOpacity onPress={onPress} buttonStyle={styles.area} style={styles.inArea}>
        <Text numberOfLines={1} style={[styles.text, isUnknown && styles.unknown]}>
          {text}
        </Text>
        <Image source={ArrowRightGrey} style={styles.arrow} />
      </TouchButton>
      {Boolean(button) && (
        <TouchButton changeOpacity onPress={onButton} style={styles.button}>
          <Text style={styles.label}>{button}</Text>
        </TouchButton>
      )}
    </View>
    <Divider />
  </View>
);

const styles = StyleSheet.create({
  block: {marginBottom: 12, backgroundColor: Colors.white},
  bar: {minHeight: 47, flexDirection: 'row', alignItems: 'center'},
  area: {flex: 1},
  inArea: {minHeight: 47, flexDirection: 'row', alignItems: 'center', gap: 8, paddingHorizontal: 15},
  text: {flexShrink: 1, fontSize: Sizes.font14, color: Colors.mainColor},
  unknown: {color: Colors.text96},
  arrow: {width: 8, height: 13},
  button: {minHeight: 47, justifyContent: 'center', paddingHorizontal: 15},
  label: {fontSize: Sizes.font13, color: Colors.text75},
});
