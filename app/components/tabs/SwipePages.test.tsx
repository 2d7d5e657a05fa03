import {act, fireEvent, render, screen} from '@testing-library/react-native';
import {ScrollView, Text} from 'react-native';
import {PAGE_WIDTH} from '../pageMetrics';
import {SwipePages} from './SwipePages';

afterEach(() => jest.useRealTimers());

test('an animation that has stopped halfway is completed, unless a finger holds the pages', () => {
  jest.useFakeTimers();
  render(
    <SwipePages renderTabBar={({goToPage}) => <Text onPress={() => goToPage(1)}>去</Text>}>
      <Text>甲</Text>
      <Text>乙</Text>
    </SwipePages>,
  );
  const strip = screen.UNSAFE_getByType(ScrollView);
  const {scrollTo} = strip.instance as {scrollTo: jest.Mock};
  const standAt = (place: number) =>
    fireEvent.scroll(strip, {nativeEvent: {contentOffset: {x: place * PAGE_WIDTH, y: 0}}});
  const wait = () => act(() => jest.advanceTimersByTime(1000));
  const end = {x: PAGE_WIDTH, animated: false};

  fireEvent.press(screen.getByText('去'));
  standAt(0.4);
  wait();
  expect(scrollTo).toHaveBeenLastCalledWith(end);
  standAt(1);
  wait();
  expect(screen.getByText('乙')).toBeTruthy();
  expect(screen.queryByText('甲')).toBeNull();

  scrollTo.mockClear();
  fireEvent(strip, 'touchStart');
  standAt(0.6);
  wait();
  expect(scrollTo).not.toHaveBeenCalled();
  fireEvent(strip, 'touchEnd');
  wait();
  expect(scrollTo).toHaveBeenLastCalledWith(end);
});
