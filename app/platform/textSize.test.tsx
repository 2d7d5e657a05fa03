import {render, screen} from '@testing-library/react-native';
import {PixelRatio, Platform, StyleSheet, Text} from 'react-native';

const styles = StyleSheet.create({text: {fontSize: 14, lineHeight: 20}});

// iOS limits the line height together with the letters; Android multiplies it by the full scale
test.each([
  ['android', 1, 20],
  ['android', 2, 26],
  ['ios', 2, 40],
] as const)('on %s at %s times the usual text size, the line height fits the letters', (os, scale, height) => {
  jest.replaceProperty(Platform, 'OS', os);
  jest.spyOn(PixelRatio, 'getFontScale').mockReturnValue(scale);
  render(<Text style={[styles.text, {color: 'red'}]}>桂花</Text>);
  const {maxFontSizeMultiplier, style} = screen.getByText('桂花').props;
  expect(maxFontSizeMultiplier).toBe(1.3);
  expect(StyleSheet.flatten(style).lineHeight * scale).toBeCloseTo(height);
});
