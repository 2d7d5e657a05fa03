import {StyleSheet} from 'react-native';
import {Colors, Sizes} from '@/app/constants/Theme';
import {isBrowser} from '@/app/platform/os';

/** Removes the outline that browsers draw around the focused element. */
export const noOutline: object = isBrowser ? {outlineStyle: 'none'} : {};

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
    // the border of the row shows the focus
    ...noOutline,
  },
});
