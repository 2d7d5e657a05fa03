import {ActivityIndicator, type StyleProp, StyleSheet, View, type ViewStyle} from 'react-native';
import {PAGE_HEIGHT, PAGE_WIDTH} from '@/app/components/pageMetrics';
import {Colors} from '@/app/constants/Theme';

interface LoadingOverlayProps {
  style?: StyleProp<ViewStyle>;
  indicatorStyle?: StyleProp<ViewStyle>;
}

/** Covers a page and its bar while a request runs. Render it last in the page. */
export const LoadingOverlay = ({style, indicatorStyle}: LoadingOverlayProps = {}) => (
  <View style={[styles.layer, style]}>
    <View style={[styles.box, indicatorStyle]}>
      <ActivityIndicator animating size="large" color={Colors.white} />
    </View>
  </View>
);

const BOX = 100;

const styles = StyleSheet.create({
  layer: {
    ...StyleSheet.absoluteFill,
    zIndex: 1600,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: 'rgba(0, 0, 0, 0.35)',
  },
  box: {
    position: 'absolute',
    top: (PAGE_HEIGHT - BOX) / 2,
    left: (PAGE_WIDTH - BOX) / 2,
    width: BOX,
    height: BOX,
    padding: 20,
    borderRadius: 8,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: 'rgba(0,0,0,0.65)',
  },
});
