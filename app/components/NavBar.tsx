import {type ReactElement, type ReactNode, useEffect} from 'react';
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
import {Colors} from '@/app/constants/Theme';
import {Back, ReturnBlack} from '@/app/img';
import {pop, setStatusBar} from '@/app/router';
import {lowAndroid, NAV_BAR_HEIGHT, NAV_BAR_PADDING_TOP, PAGE_WIDTH} from './pageMetrics';
import {type AnalyticsPayload, TouchButton} from './TouchButton';

export interface NavBarProps {
  title?: string;
  titleStyle?: StyleProp<TextStyle>;
  centerView?: ReactElement;
  centerEvent?: () => void;
  leftView?: ReactElement;
  showLeftImage?: boolean;
  leftImage?: ImageSourcePropType;
  showLeftText?: boolean;
  leftText?: string;
  leftTextStyle?: StyleProp<TextStyle>;
  /** Called instead of closing the scene. */
  leftClickEvent?: () => void;
  disabledBack?: unknown;
  leftAnalPayload?: AnalyticsPayload;
  rightView?: ReactElement;
  showRightImage?: boolean;
  rightImage?: ImageSourcePropType;
  /** What a screen reader says for `rightImage`. */
  rightLabel?: string;
  showRightText?: boolean;
  rightText?: string;
  rightTextStyle?: StyleProp<TextStyle>;
  rightClickEvent?: (button: unknown) => void;
  rightAnalPayload?: AnalyticsPayload;
  containerStyle?: StyleProp<ViewStyle>;
  isHideShadow?: boolean;
  /** For a bar that the page moves with `containerStyle.top`: hides the status bar together with the bar. */
  isFloating?: boolean;
  disabledAutoChangeStatusBar?: boolean;
  clickWidth?: number;
}

/** The bar at the top of a page. It covers the page, which therefore begins with a spacer of `NAV_BAR_HEIGHT`. */
export function NavBar(props: NavBarProps) {
  const {containerStyle, isHideShadow, isFloating, disabledAutoChangeStatusBar} = props;
  const style = StyleSheet.flatten([styles.bar, containerStyle]);
  const isWhite = !style.backgroundColor || style.backgroundColor === Colors.white;
  const isHidden = Boolean(isFloating) && !lowAndroid && Number(style.top) <= -NAV_BAR_HEIGHT;

  useEffect(() => {
    if (disabledAutoChangeStatusBar) return;
    setStatusBar({isHide: isHidden, isDark: isWhite, bgColor: isWhite ? Colors.black : Colors.trans});
  }, [disabledAutoChangeStatusBar, isHidden, isWhite]);

  const color = isWhite ? Colors.mainTextColor : Colors.white;
  return (
    <View style={[style, !isHideShadow && styles.shadow]}>
      <LeftArea {...props} color={color} isWhite={isWhite} />
      <CenterArea {...props} color={color} />
      <RightArea {...props} color={color} />
    </View>
  );
}

interface AreaProps extends NavBarProps {
  color: string;
}

function LeftArea({isWhite, color, ...props}: AreaProps & {isWhite: boolean}) {
  if (props.leftView) return props.leftView;
  const {disabledBack, leftClickEvent, showLeftImage, showLeftText} = props;
  const press = leftClickEvent ?? (() => pop());
  return (
    <TouchButton
      changeOpacity
      analPayload={props.leftAnalPayload}
      onPress={disabledBack ? undefined : () => press()}
      accessibilityLabel={disabledBack ? undefined : '返回'}
      style={[styles.left, {minWidth: props.clickWidth || 50}]}
    >
      {showLeftImage && <Image source={props.leftImage ?? (isWhite ? ReturnBlack : Back)} />}
      {showLeftText && <BarText text={props.leftText || '取消'} style={[{color}, props.leftTextStyle]} />}
    </TouchButton>
  );
}

function CenterArea({centerView, centerEvent, title, titleStyle, color}: AreaProps) {
  if (centerView) return centerView;
  return (
    <TouchButton
      activeOpacity={1}
      onPress={centerEvent && (() => centerEvent())}
      buttonStyle={styles.middle}
      style={styles.center}
    >
      <Text numberOfLines={1} ellipsizeMode="tail" style={[styles.title, {color}, titleStyle]}>
        {title}
      </Text>
    </TouchButton>
  );
}

function RightArea({color, ...props}: AreaProps) {
  if (props.rightView) return props.rightView;
  const {showRightImage, rightImage, showRightText, rightText = ''} = props;
  return (
    <TouchButton
      changeOpacity
      analPayload={props.rightAnalPayload}
      onPress={props.rightClickEvent}
      accessibilityLabel={props.rightLabel}
      buttonStyle={[styles.right, {minWidth: props.clickWidth || 50}]}
      style={styles.row}
    >
      {showRightImage && rightImage && <Image source={rightImage} />}
      {showRightText && <BarText text={rightText} style={[{color}, props.rightTextStyle]} />}
    </TouchButton>
  );
}

const BarText = ({text, style}: {text: ReactNode; style: StyleProp<TextStyle>}) => (
  <Text style={[styles.text, style]}>{text}</Text>
);

const AREA = lowAndroid ? NAV_BAR_HEIGHT : NAV_BAR_HEIGHT - NAV_BAR_PADDING_TOP;

const styles = StyleSheet.create({
  bar: {
    position: 'absolute',
    top: 0,
    left: 0,
    right: 0,
    zIndex: 1500,
    width: PAGE_WIDTH,
    height: NAV_BAR_HEIGHT,
    paddingTop: lowAndroid ? 0 : NAV_BAR_PADDING_TOP,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    backgroundColor: Colors.white,
  },
  shadow: {boxShadow: '0 0 6px rgba(0, 0, 0, 0.08)'},
  row: {flexDirection: 'row', alignItems: 'center'},
  left: {height: AREA, flexDirection: 'row', alignItems: 'center', paddingLeft: 14},
  right: {height: AREA, alignItems: 'flex-end', justifyContent: 'center', paddingRight: 14},
  // otherwise a long title would push the right button off a small screen
  middle: {flexShrink: 1},
  center: {paddingVertical: 2, paddingHorizontal: 20},
  title: {fontSize: 17, fontWeight: 'bold', maxWidth: 200, backgroundColor: Colors.trans},
  text: {fontSize: 16},
});
