import {PixelRatio, Platform, type StyleProp, StyleSheet, type TextStyle} from 'react-native';

/** Large system fonts enlarge texts up to this factor. Layouts leave room for that. */
export const LARGEST_TEXT = 1.3;

/** The factor by which the user's text size makes a line of text higher. */
export const lineScale = () => Math.min(PixelRatio.getFontScale(), LARGEST_TEXT);

/**
 * Keeps the line height from growing beyond `LARGEST_TEXT` on Android, where `maxFontSizeMultiplier` limits only the
 * letters. On iOS that prop limits the line height, too.
 */
export function limitLines(style: StyleProp<TextStyle>): StyleProp<TextStyle> {
  const fontScale = PixelRatio.getFontScale();
  if (Platform.OS !== 'android' || fontScale <= LARGEST_TEXT) return style;
  const {lineHeight} = StyleSheet.flatten(style) ?? {};
  return lineHeight ? [style, {lineHeight: (lineHeight * LARGEST_TEXT) / fontScale}] : style;
}
