import {useEffect, useRef, useState} from 'react';
import {Image, StyleSheet, Text, type View} from 'react-native';
import {getAppLeftEdge} from '@/app/components/AppFrame';
import {hideSheet, showSheet} from '@/app/components/overlays/DialogManager';
import {TouchButton} from '@/app/components/TouchButton';
import {useHandle} from '@/app/components/useHandle';
import {Colors, Sizes} from '@/app/constants/Theme';
import {DropDownBluegrey, OnTheFoldBluegrey} from '@/app/img';
import {DropdownList} from './DropdownList';
import type {Frame} from './dropdownPosition';
import type {DropdownMenuProps} from './dropdownTypes';

export function DropdownMenu<Value>(props: DropdownMenuProps<Value>) {
  const {options, index, defaultIndex = 0, disabled, style, textStyle, getText, getTextStyle, ref} = props;
  const [selectedIndex, select] = useState(index ?? defaultIndex);
  const [showDropdown, setShowDropdown] = useState(false);
  const button = useRef<View>(null);
  const isListUp = useRef(false);
  useEffect(() => () => void (isListUp.current && hideSheet()), []);

  // each render of the parent selects `index` again, even an unchanged one, because the options may have changed
  const [lastProps, setLastProps] = useState(props);
  if (props !== lastProps) {
    setLastProps(props);
    if (index !== undefined) select(index);
  }

  function showList(isUp: boolean) {
    isListUp.current = isUp;
    setShowDropdown(isUp);
  }
  function onItemPress(value: Value, position: number) {
    if (props.onSelect?.(value) !== false) select(position);
    hideSheet();
  }
  useHandle(ref, {onItemPress});

  function openList() {
    if (props.onDropdownWillShow?.() === false) return;
    button.current?.measureInWindow((x, y, w, h) => {
      const frame: Frame = {x: x - getAppLeftEdge(), y, w, h};
      showList(true);
      showSheet(
        <DropdownList
          {...props}
          frame={frame}
          selectedIndex={selectedIndex}
          onItemPress={onItemPress}
          onTouchOutside={() => props.onDropdownWillHide?.() !== false && hideSheet()}
          onGone={() => showList(false)}
        />,
      );
    });
  }

  const value = options?.[selectedIndex];
  const label = value === undefined ? '' : getText ? getText(selectedIndex, value) : String(value);
  return (
    <TouchButton
      viewRef={button}
      changeOpacity
      aria-expanded={showDropdown}
      onPress={disabled ? undefined : openList}
      style={[styles.button, style]}
    >
      <Text numberOfLines={1} style={[styles.text, textStyle, getTextStyle?.(showDropdown)]}>
        {label}
      </Text>
      {props.renderButtonRight ? (
        props.renderButtonRight(showDropdown)
      ) : (
        <Image source={showDropdown ? OnTheFoldBluegrey : DropDownBluegrey} />
      )}
    </TouchButton>
  );
}

const styles = StyleSheet.create({
  button: {flexDirection: 'row', alignItems: 'center', gap: 4},
  text: {fontSize: Sizes.font14, color: Colors.mainTextColor},
});
