import {
  Image,
  type ImageSourcePropType,
  type StyleProp,
  StyleSheet,
  Text,
  type TextStyle,
  View,
  type ViewStyle,
} from 'react-native';
import {Colors, Sizes} from '@/app/constants/Theme';

interface NoDataViewProps {
  emptyIcon?: ImageSourcePropType;
  emptyText?: string;
  containerStyle?: StyleProp<ViewStyle>;
  emptyTextStyle?: StyleProp<TextStyle>;
}

/** An empty state with a picture from the caller. */
export const NoDataView = ({emptyIcon, emptyText, containerStyle, emptyTextStyle}: NoDataViewProps) => (
  <View style={[styles.page, containerStyle]}>
    {emptyIcon && <Image source={emptyIcon} style={styles.icon} />}
    <Text style={[styles.text, emptyTextStyle]}>{emptyText || '暂无数据'}</Text>
  </View>
);

const styles = StyleSheet.create({
  page: {alignItems: 'center', backgroundColor: Colors.white},
  icon: {marginBottom: 24},
  text: {fontSize: Sizes.font15, color: Colors.textB4},
});
