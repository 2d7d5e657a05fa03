import {fireEvent, render, screen} from '@testing-library/react-native';
import {Text} from 'react-native';
import {FirstInsets} from './FirstInsets';
import {areInsetsKnown} from './screen';

test('what measures the page is loaded when the system has told its insets', () => {
  const load = jest.fn(() => {
    const {NAV_BAR_HEIGHT, PAGE_PADDING_BOTTOM} = require('@/app/components/pageMetrics');
    return () => <Text>{`${NAV_BAR_HEIGHT} ${PAGE_PADDING_BOTTOM}`}</Text>;
  });
  expect(areInsetsKnown).toBe(false);
  render(<FirstInsets load={load} />);
  expect(load).not.toHaveBeenCalled();
  const insets = {top: 48, bottom: 24, left: 0, right: 0};
  fireEvent(screen.root, 'insetsChange', {nativeEvent: {insets, frame: {}}});
  expect(screen.getByText('92 24')).toBeTruthy();
});
