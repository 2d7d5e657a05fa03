import type {ReactNode} from 'react';
import {
  Animated,
  Image,
  type ImageSourcePropType,
  type StyleProp,
  StyleSheet,
  View,
  type ViewStyle,
} from 'react-native';
import {TouchButton} from '@/app/components/TouchButton';

interface GiftLightboxProps {
  closeImage: ImageSourcePropType;
  onClose: () => void;
  /** The style of the area above the close button. */
  style?: Animated.WithAnimatedValue<StyleProp<ViewStyle>>;
  children: ReactNode;
}

/** A dark overlay that presents a gift. */
export const GiftLightbox = ({closeImage, onClose, style, children}: GiftLightboxProps) => (
  <View style={styles.page}>
    <Animated.View style={[styles.content, style]}>{children}</Animated.View>
    <View style={styles.foot}>
      <TouchButton changeOpacity accessibilityLabel="关闭" hitSlop={12} onPress={() => onClose()}>
        <Image source={closeImage} style={styles.close} />
      </TouchButton>
    </View>
  </View>
);

const styles = StyleSheet.create({
  page: {flex: 1, backgroundColor: 'rgba(0, 0, 0, 0.8)'},
  content: {flex: 560, alignItems: 'center', justifyContent: 'center'},
  foot: {flex: 107, alignItems: 'center'},
  close: {width: 28, height: 28},
});
