import {ActivityIndicator, type StyleProp, StyleSheet, View, type ViewStyle} from 'react-native';
import {Colors} from '@/app/constants/Theme';
import {PAGE_HEIGHT, PAGE_WIDTH} from '../pageMetrics';

/** Fills a page until its first content has loaded. */
export const LoadingView = ({style}: {style?: StyleProp<ViewStyle>}) => (
  <View style={[styles.page, style]} accessibilityLabel="加载中">
    <ActivityIndicator size="small" color={Colors.greyD9} />
  </View>
);

const styles = StyleSheet.create({
  page: {width: PAGE_WIDTH, height: PAGE_HEIGHT - 64, alignItems: 'center', justifyContent: 'center'},
});
