import type {ReactNode, Ref} from 'react';
import type {ScrollViewProps, StyleProp, TextStyle, ViewStyle} from 'react-native';
import type {DropdownPosition} from './dropdownPosition';

export interface DropdownRow<Value> {
  key: number;
  value: Value;
  isChecked: boolean;
}

export interface DropdownMenuHandle<Value> {
  /** Chooses an option from a row that the parent renders itself. */
  onItemPress(value: Value, index: number): void;
}

export interface DropdownMenuProps<Value> {
  options?: readonly Value[] | null;
  /** Index of the chosen option, if the parent controls it. */
  index?: number;
  /** Index of the option that is chosen at first, if the parent doesn't control it. */
  defaultIndex?: number;
  disabled?: boolean;
  animated?: boolean;
  /** Connects the list with the button by an arrow. */
  showArrow?: boolean;
  showsVerticalScrollIndicator?: boolean;
  keyboardShouldPersistTaps?: ScrollViewProps['keyboardShouldPersistTaps'];
  style?: StyleProp<ViewStyle>;
  textStyle?: StyleProp<TextStyle>;
  /** The height and width in this style also decide where the list opens. */
  dropdownStyle?: StyleProp<ViewStyle>;
  dropdownContainerStyle?: StyleProp<ViewStyle>;
  dropdownItemStyle?: StyleProp<ViewStyle>;
  dropdownTextStyle?: StyleProp<TextStyle>;
  dropdownTextHighlightStyle?: StyleProp<TextStyle>;
  /** Needed if the options aren't texts. */
  getText?: (index: number, value: Value) => string;
  getTextStyle?: (isOpen: boolean) => StyleProp<TextStyle>;
  renderButtonRight?: (isOpen: boolean) => ReactNode;
  renderRow?: (row: {item: DropdownRow<Value>; index: number}) => ReactNode;
  renderSeparator?: () => ReactNode;
  /** Replaces the whole list. */
  renderCustomDropDown?: (position: DropdownPosition, selectedIndex: number) => ReactNode;
  adjustFrame?: (position: DropdownPosition) => DropdownPosition | undefined;
  /** Returning false from one of these three callbacks prevents the action. */
  onDropdownWillShow?: () => unknown;
  onDropdownWillHide?: () => unknown;
  onSelect?: (value: Value) => unknown;
  ref?: Ref<DropdownMenuHandle<Value>>;
}
