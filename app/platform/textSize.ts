import {PixelRatio, Platform, type StyleProp, StyleSheet, type TextStyle} from 'react-native';

/** Large system fonts enlarge texts so far; what holds a text has room to grow with it. */
export const LARGEST_TEXT = 1.3;

/** How many times as high a line of text is in the size that the reader chose. */
export const lineScale = () => Math.min(PixelRatio.getFontScale(), LARGEST_TEXT);

/** Android ends the letters where it is told, but goes on enlarging their lines; an iPhone ends both. */
export function limitLines(style: StyleProp<TextStyle>): StyleProp<TextStyle> {
  const fontScale = PixelRatio.getFontScale();
  if (Platform.OS !== 'android' || fontScale <= LARGEST_TEXT) return style;
  const {lineHeight} = StyleSheet.flatten(style) ?? {};
  return lineHeight ? [style, {lineHeight: (lineHeight * LARGEST_TEXT) / fontScale}] : style;
}
