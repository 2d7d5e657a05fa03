import {render, screen} from '@testing-library/react-native';
import {StyleSheet} from 'react-native';
import {CoverNavBar} from './CoverNavBar';

test('an iPhone draws the shadow of the bar only when the bar is white', () => {
  const shadow = () => StyleSheet.flatten((screen.toJSON() as any).props.style).boxShadow;
  render(<CoverNavBar isOverText={false} />);
  expect(shadow()).toBeUndefined();
  screen.rerender(<CoverNavBar isOverText />);
  expect(shadow()).toBeDefined();
});
