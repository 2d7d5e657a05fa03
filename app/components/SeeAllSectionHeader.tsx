import {Image, type ImageSourcePropType, type StyleProp, StyleSheet, Text, View, type ViewStyle} from 'react-native';
import {Colors, Sizes} from '@/app/constants/Theme';
import {TopArrowRight} from '@/app/img';
import {Divider} from './Divider';
import {PAGE_WIDTH} from './pageMetrics';
import {type AnalyticsPayload, TouchButton} from './TouchButton';

export interface SeeAllSectionHeaderProps {
  title?: string;
  icon?: ImageSourcePropType;
  showRight?: boolean;
  rightText?: string;
  onMoreArrowClicked?: () => void;
  analPayload?: AnalyticsPayload;
  divider?: boolean;
  style?: StyleProp<ViewStyle>;
}

export const SeeAllSectionHeader = ({title, icon, showRight, divider, style, ...link}: SeeAllSectionHeaderProps) => (
  <View>
    <View style={[styles.row, style]}>
      {icon && <Image source={icon} style={styles.icon} />}
      <Text numberOfLines={1} style={styles.title}>
        {title}
      </Text>
      {showRight && (
        <TouchButton
          changeOpacity
          analPayload={link.analPayload}
          onPress={() => link.onMoreArrowClicked?.()}
          style={styles.link}
        >
          <Text style={styles.linkText}>{link.rightText || '查看全部'}</Text>
          <Image source={TopArrowRight} />
        </TouchButton>
      )}
    </View>
    {divider && <Divider />}
  </View>
);

const ICON = 18;

const styles = StyleSheet.create({
  row: {width: PAGE_WIDTH, minHeight: 46, flexDirection: 'row', alignItems: 'center', backgroundColor: Colors.white},
  icon: {width: ICON, height: ICON, marginLeft: 15, marginRight: -9, borderRadius: ICON / 2},
  title: {flex: 1, marginLeft: 15, fontSize: Sizes.font14, color: Colors.text75},
  link: {minHeight: 46, flexDirection: 'row', alignItems: 'center', gap: 3, paddingHorizontal: 15},
  linkText: {fontSize: Sizes.font13, color: Colors.mainColor},
});
