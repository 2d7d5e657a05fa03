import {Fragment, useEffect, useRef, useState} from 'react';
import {Animated, Pressable, ScrollView, StyleSheet, Text, View} from 'react-native';
import {Divider} from '@/app/components/Divider';
import {useRegisterModal} from '@/app/components/overlays/InertBehindModal';
import {useBackToClose} from '@/app/components/overlays/useBackToClose';
import {TouchButton} from '@/app/components/TouchButton';
import {Colors, Sizes} from '@/app/constants/Theme';
import {isBrowser} from '@/app/platform/os';
import {useBlockPresses} from '@/app/router/PressGuard';
import {dropdownPosition, type Frame} from './dropdownPosition';
import type {DropdownMenuProps, DropdownRow} from './dropdownTypes';

interface DropdownListProps<Value> extends Omit<DropdownMenuProps<Value>, 'ref'> {
  /** Position and size of the button. */
  frame: Frame;
  selectedIndex: number;
  onItemPress: (value: Value, index: number) => void;
  onTouchOutside: () => void;
  onGone: () => void;
}

const numberOf = (size: unknown) => (typeof size === 'number' ? size : undefined);

/** The open list of a `DropdownMenu`, over everything else. */
export function DropdownList<Value>(props: DropdownListProps<Value>) {
  const {frame, style, dropdownStyle, dropdownContainerStyle, adjustFrame, animated, showArrow} = props;
  useBlockPresses(true);
  useRegisterModal(true);
  useBackToClose(true, props.onTouchOutside);
  const gone = useRef(props.onGone);
  useEffect(() => () => gone.current(), []);
  const opacity = useFadeIn(animated);

  const {height, width = StyleSheet.flatten(style)?.width} = StyleSheet.flatten(dropdownStyle) ?? {};
  const computed = dropdownPosition(frame, numberOf(height), numberOf(width));
  const position = adjustFrame?.(computed) ?? computed;
  return (
    <Animated.View accessibilityViewIsModal style={[StyleSheet.absoluteFill, {opacity}]}>
      <Pressable
        accessibilityRole="button"
        accessibilityLabel="关闭菜单"
        onPress={props.onTouchOutside}
        style={StyleSheet.absoluteFill}
      />
      <View style={[styles.holder, position, showArrow && {top: position.top + ARROW_ROOM}, dropdownContainerStyle]}>
        {props.renderCustomDropDown ? (
          props.renderCustomDropDown(position, props.selectedIndex)
        ) : (
          <>
            {showArrow && <View style={styles.arrow} />}
            <Rows {...props} />
          </>
        )}
      </View>
    </Animated.View>
  );
}

function useFadeIn(animated?: boolean) {
  const [opacity] = useState(() => new Animated.Value(animated ? 0 : 1));
  useEffect(() => {
    if (animated) Animated.timing(opacity, {toValue: 1, duration: 200, useNativeDriver: !isBrowser}).start();
  }, [opacity, animated]);
  return opacity;
}

function Rows<Value>(props: DropdownListProps<Value>) {
  const {options, selectedIndex, dropdownStyle, renderRow, renderSeparator} = props;
  if (!options) return <Text style={[styles.box, styles.nothing, dropdownStyle]}>无选项</Text>;
  return (
    <ScrollView
      bounces={false}
      showsVerticalScrollIndicator={props.showsVerticalScrollIndicator ?? false}
      keyboardShouldPersistTaps={props.keyboardShouldPersistTaps ?? 'always'}
      style={[styles.box, dropdownStyle]}
    >
      {options.map((value, index) => {
        const item: DropdownRow<Value> = {key: index, value, isChecked: index === selectedIndex};
        return (
          <Fragment key={index}>
            {index > 0 && (renderSeparator ? renderSeparator() : <Divider />)}
            {renderRow ? renderRow({item, index}) : <UsualRow {...props} item={item} />}
          </Fragment>
        );
      })}
    </ScrollView>
  );
}

function UsualRow<Value>({
  item,
  frame,
  getText,
  onItemPress,
  ...look
}: DropdownListProps<Value> & {item: DropdownRow<Value>}) {
  const {key, value, isChecked} = item;
  return (
    <TouchButton
      changeUnderlayColor
      aria-selected={isChecked}
      onPress={() => onItemPress(value, key)}
      style={[styles.row, {width: frame.w}, look.dropdownItemStyle]}
    >
      <Text
        style={[
          styles.text,
          look.dropdownTextStyle,
          isChecked && styles.chosen,
          isChecked && look.dropdownTextHighlightStyle,
        ]}
      >
        {getText ? getText(key, value) : String(value)}
      </Text>
    </TouchButton>
  );
}

const ARROW_ROOM = 4;
const ARROW = 6;

const styles = StyleSheet.create({
  // taps beside the rows reach the layer below, which closes the list
  holder: {position: 'absolute', alignItems: 'center', pointerEvents: 'box-none'},
  arrow: {
    width: 0,
    height: 0,
    borderLeftWidth: ARROW,
    borderRightWidth: ARROW,
    borderBottomWidth: ARROW,
    borderLeftColor: Colors.trans,
    borderRightColor: Colors.trans,
    borderBottomColor: Colors.white,
  },
  box: {
    flexGrow: 0,
    backgroundColor: Colors.white,
    borderWidth: 1,
    borderColor: Colors.bgColor,
    borderRadius: 2,
    boxShadow: '0 2px 10px rgba(0, 0, 0, 0.16)',
  },
  nothing: {padding: 12, fontSize: Sizes.font14, color: Colors.text96},
  row: {height: 41.5, alignItems: 'center', justifyContent: 'center'},
  text: {fontSize: Sizes.font14, color: Colors.mainTextColor, textAlign: 'center'},
  chosen: {color: Colors.mainColor},
});
