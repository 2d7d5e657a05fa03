import {StyleSheet} from 'react-native';
import {Colors, Sizes} from '@/app/constants/Theme';
import {isBrowser} from '@/app/platform/os';

/** A browser would draw a frame of its own around what has the focus. */
export const noFrame: object = isBrowser ? {outlineStyle: 'none'} : {};

/** What the fields of a form have in common. */
export const fieldStyles = StyleSheet.create({
  row: {
    minHeight: 44,
    flexDirection: 'row',
    borderRadius: 4,
    borderWidth: StyleSheet.hairlineWidth,
    borderColor: Colors.BrColorC8,
    backgroundColor: Colors.bgColorF5,
  },
  text: {
    flex: 1,
    minWidth: 0,
    paddingVertical: 0,
    paddingHorizontal: 12,
    fontSize: Sizes.font14,
    color: Colors.mainTextColor,
    // the border tells what has the focus
    ...noFrame,
  },
});
