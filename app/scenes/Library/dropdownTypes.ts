import type {ReactNode, Ref} from 'react';
import type {ScrollViewProps, StyleProp, TextStyle, ViewStyle} from 'react-native';
import type {DropdownPosition} from './dropdownPlace';

export interface DropdownRow<Value> {
  key: number;
  value: Value;
  isChecked: boolean;
}

export interface DropdownMenuHandle<Value> {
  /** For rows that the owner draws himself. */
  onItemPress(value: Value, index: number): void;
}

export interface DropdownMenuProps<Value> {
  options?: readonly Value[] | null;
  /** What is chosen, as the owner sees it. */
  index?: number;
  /** What is chosen at first, when the owner leaves it to the menu. */
  defaultIndex?: number;
  disabled?: boolean;
  animated?: boolean;
  /** Joins the list to the button. */
  showArrow?: boolean;
  showsVerticalScrollIndicator?: boolean;
  keyboardShouldPersistTaps?: ScrollViewProps['keyboardShouldPersistTaps'];
  style?: StyleProp<ViewStyle>;
  textStyle?: StyleProp<TextStyle>;
  /** Its height and width take part in the placing. */
  dropdownStyle?: StyleProp<ViewStyle>;
  dropdownContainerStyle?: StyleProp<ViewStyle>;
  dropdownItemStyle?: StyleProp<ViewStyle>;
  dropdownTextStyle?: StyleProp<TextStyle>;
  dropdownTextHighlightStyle?: StyleProp<TextStyle>;
  /** Without it the options are texts. */
  getText?: (index: number, value: Value) => string;
  getTextStyle?: (isOpen: boolean) => StyleProp<TextStyle>;
  renderButtonRight?: (isOpen: boolean) => ReactNode;
  renderRow?: (row: {item: DropdownRow<Value>; index: number}) => ReactNode;
  renderSeparator?: () => ReactNode;
  /** In place of the whole list. */
  renderCustomDropDown?: (position: DropdownPosition, selectedIndex: number) => ReactNode;
  adjustFrame?: (position: DropdownPosition) => DropdownPosition | undefined;
  /** These three may refuse with false. */
  onDropdownWillShow?: () => unknown;
  onDropdownWillHide?: () => unknown;
  onSelect?: (value: Value) => unknown;
  ref?: Ref<DropdownMenuHandle<Value>>;
}
