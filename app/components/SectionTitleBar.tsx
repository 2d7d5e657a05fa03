import {Image, type ImageSourcePropType, type StyleProp, StyleSheet, Text, View, type ViewStyle} from 'react-native';
import {Colors, Sizes} from '@/app/constants/Theme';
import {ArrowRight} from '@/app/img';
import {Divider} from './Divider';
import {type AnalyticsPayload, TouchButton} from './TouchButton';

interface SectionTitleBarProps {
  icon?: ImageSourcePropType;
  title?: string;
  /** Only `false` hides the link. */
  showMore?: boolean;
  moreText?: string;
  moreImg?: ImageSourcePropType;
  moreEvent?: () => void;
  analPayload?: AnalyticsPayload;
  hideDivider?: boolean;
  containerStyle?: StyleProp<ViewStyle>;
}

export const SectionTitleBar = ({
  icon,
  title,
  showMore,
  hideDivider,
  containerStyle,
  ...link
}: SectionTitleBarProps) => (
  <View style={[styles.bar, containerStyle]}>
    <View style={styles.row}>
      <View style={styles.heading}>
        {icon && <Image source={icon} />}
        <Text style={styles.title} numberOfLines={1}>
          {title}
        </Text>
      </View>
      {showMore !== false && <MoreLink {...link} />}
    </View>
    {!hideDivider && <Divider />}
  </View>
);

const MoreLink = ({moreText, moreImg, moreEvent, analPayload}: SectionTitleBarProps) => (
  <TouchButton
    changeOpacity
    analPayload={analPayload}
    onPress={moreEvent && (() => moreEvent())}
    style={[styles.row, styles.link]}
  >
    <Text style={styles.linkText}>{moreText || '更多'}</Text>
    <Image source={moreImg ?? ArrowRight} />
  </TouchButton>
);

const HEIGHT = 46;

const styles = StyleSheet.create({
  bar: {paddingLeft: 15, backgroundColor: Colors.white},
  row: {minHeight: HEIGHT, flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between'},
  heading: {flexShrink: 1, flexDirection: 'row', alignItems: 'center', gap: 6},
  title: {flexShrink: 1, fontSize: Sizes.font14, color: Colors.text60},
  link: {paddingHorizontal: 15, gap: 3},
  linkText: {fontSize: Sizes.font13, color: Colors.mainColor},
});
