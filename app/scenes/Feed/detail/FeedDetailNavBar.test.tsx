import {act, render, screen} from '@testing-library/react-native';
import {createRef} from 'react';
import {StyleSheet} from 'react-native';
import {setStatusBar} from '@/app/router';
import {FeedDetailNavBar, type FeedDetailNavBarHandle} from './FeedDetailNavBar';

jest.mock('@/app/router', () => ({pop: jest.fn(), setStatusBar: jest.fn()}));
jest.mock('@/app/platform/screen', () => ({
  screen: {width: 393, height: 852, insets: {top: 59, bottom: 34, left: 0, right: 0}, isLowAndroid: false},
}));

test('on a phone with a notch the whole bar slides out, together with the status bar, and returns', () => {
  const bar = createRef<FeedDetailNavBarHandle>();
  render(<FeedDetailNavBar ref={bar} title="外婆的秤" totalHeight={200} />);
  const place = () => {
    const {top, height} = StyleSheet.flatten((screen.toJSON() as any).props.style);
    return [top, height];
  };
  const scroll = (from: number, to: number) => act(() => bar.current?.getNavBarTop(from, to));

  scroll(0, 30);
  expect(place()).toEqual([-30, 103]);
  scroll(30, 500);
  expect(place()).toEqual([-103, 103]);
  expect(setStatusBar).toHaveBeenLastCalledWith(expect.objectContaining({isHide: true}));
  scroll(500, 460);
  expect(place()).toEqual([-63, 103]);
  expect(setStatusBar).toHaveBeenLastCalledWith(expect.objectContaining({isHide: false}));
});
