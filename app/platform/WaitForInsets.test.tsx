import {fireEvent, render, screen} from '@testing-library/react-native';
import {Text} from 'react-native';
import {areInsetsKnown} from './screen';
import {WaitForInsets} from './WaitForInsets';

test('modules that measure the page are loaded after the system has reported its insets', () => {
  const load = jest.fn(() => {
    const {NAV_BAR_HEIGHT, PAGE_PADDING_BOTTOM} = require('@/app/components/pageMetrics');
    return () => <Text>{`${NAV_BAR_HEIGHT} ${PAGE_PADDING_BOTTOM}`}</Text>;
  });
  expect(areInsetsKnown).toBe(false);
  render(<WaitForInsets load={load} />);
  expect(load).not.toHaveBeenCalled();
  const insets = {top: 48, bottom: 24, left: 0, right: 0};
  fireEvent(screen.root, 'insetsChange', {nativeEvent: {insets, frame: {}}});
  expect(screen.getByText('92 24')).toBeTruthy();
});
