import {Fragment} from 'react';
import {
  Image,
  type ImageSourcePropType,
  Pressable,
  type StyleProp,
  StyleSheet,
  Text,
  View,
  type ViewStyle,
} from 'react-native';
import {Colors, Sizes} from '@/app/constants/Theme';
import {DetailTriangle} from '@/app/img';
import {osName} from '@/app/platform/os';
import {useBlockPresses} from '@/app/router/PressGuard';
import {Divider} from '../Divider';
import {useBackToClose} from '../overlays/useBackToClose';
import {NAV_BAR_HEIGHT, PAGE_HEIGHT, PAGE_WIDTH} from '../pageMetrics';
import {type AnalyticsPayload, TouchButton} from '../TouchButton';

export interface PopupMenuItem {
  icon: ImageSourcePropType;
  text: string;
  /** Set by the owner for the last item: it has rounded corners and no divider below. */
  isLastIndex?: boolean;
  clickEvent?: () => void;
  customAnalPayload?: AnalyticsPayload;
}

interface PopupMenuProps {
  isShow?: boolean;
  menus?: PopupMenuItem[];
  onClose: () => void;
  windowStyle?: StyleProp<ViewStyle>;
}

/** The small menu below the right button of `NavBar`. */
export function PopupMenu({isShow, menus, onClose, windowStyle}: PopupMenuProps) {
  const isUp = Boolean(isShow && menus?.length);
  // entries that depend on a response can appear while the menu is open
  useBlockPresses(isUp && String(menus?.map(({text}) => text)));
  useBackToClose(isUp, onClose);
  if (!isUp) return null;
  return (
    <View style={styles.layer}>
      <Pressable
        accessibilityRole="button"
        accessibilityLabel="关闭菜单"
        onPress={() => onClose()}
        style={styles.backdrop}
      />
      <View style={[styles.window, windowStyle]}>
        <Image source={DetailTriangle} style={styles.triangle} />
        <View style={styles.items}>
          {menus?.map((item, index) => (
            <Fragment key={item.text}>
              <MenuRow item={item} isFirst={index === 0} onClose={onClose} />
              {!item.isLastIndex && <Divider style={styles.divider} />}
            </Fragment>
          ))}
        </View>
      </View>
    </View>
  );
}

const MenuRow = ({item, isFirst, onClose}: {item: PopupMenuItem; isFirst: boolean; onClose: () => void}) => (
  <TouchButton
    changeUnderlayColor
    customAnalPayload={item.customAnalPayload}
    onPress={() => {
      onClose();
      item.clickEvent?.();
    }}
    buttonStyle={[isFirst && styles.first, item.isLastIndex && styles.last]}
    style={styles.row}
  >
    <Image source={item.icon} style={styles.icon} resizeMode="contain" />
    <Text style={styles.text} numberOfLines={1}>
      {item.text}
    </Text>
  </TouchButton>
);

const WIDTH = 126;
const RADIUS = 4;

const styles = StyleSheet.create({
  layer: {position: 'absolute', top: 0, left: 0, bottom: 0, zIndex: 1600, width: PAGE_WIDTH, minHeight: PAGE_HEIGHT},
  backdrop: {
    ...StyleSheet.absoluteFill,
    backgroundColor: osName === 'android' ? Colors.alphaBlack04 : Colors.trans,
  },
  window: {
    position: 'absolute',
    // moves the menu down if a camera notch makes `NavBar` higher
    top: Math.max(50, NAV_BAR_HEIGHT - 14),
    right: 5,
    width: WIDTH,
    pointerEvents: 'box-none',
  },
  triangle: {alignSelf: 'flex-end', marginRight: 8, width: 15, height: 8},
  items: {backgroundColor: Colors.white, borderRadius: RADIUS, boxShadow: '0 2px 10px rgba(0, 0, 0, 0.16)'},
  row: {width: WIDTH, minHeight: 45, flexDirection: 'row', alignItems: 'center', paddingLeft: 12, paddingRight: 4},
  first: {borderTopLeftRadius: RADIUS, borderTopRightRadius: RADIUS},
  last: {borderBottomLeftRadius: RADIUS, borderBottomRightRadius: RADIUS},
  icon: {width: 20, height: 20},
  text: {flex: 1, marginLeft: 8, fontSize: Sizes.font15, color: Colors.mainTextColor},
  divider: {marginHorizontal: 12},
});
