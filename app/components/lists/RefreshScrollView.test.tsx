import {fireEvent, render, screen} from '@testing-library/react-native';
import {createRef} from 'react';
import {FlatList, Text} from 'react-native';
import {RefreshScrollView, type RefreshScrollViewHandle} from './RefreshScrollView';

test('onEndReached is called once for each content, even if the next one has the same height', () => {
  const onEndReached = jest.fn();
  render(
    <RefreshScrollView onEndReached={onEndReached}>
      <Text>甲</Text>
    </RefreshScrollView>,
  );
  const list = screen.UNSAFE_getByType(FlatList);
  const resize = (height: number) => fireEvent(list, 'contentSizeChange', 300, height);
  const reachEnd = (height: number) => {
    const contentSize = {width: 300, height};
    const layoutMeasurement = {width: 300, height: 500};
    fireEvent.scroll(list, {nativeEvent: {contentOffset: {x: 0, y: height - 500}, contentSize, layoutMeasurement}});
  };
  resize(2000);
  reachEnd(2000);
  resize(2000);
  reachEnd(2000);
  expect(onEndReached).toHaveBeenCalledTimes(1);
  resize(600);
  resize(2000);
  reachEnd(2000);
  expect(onEndReached).toHaveBeenCalledTimes(2);
});

test('scrollUpTo scrolls up to an offset, but never down', () => {
  const page = createRef<RefreshScrollViewHandle>();
  render(<RefreshScrollView ref={page} />);
  const list = screen.UNSAFE_getByType(FlatList);
  const move = jest.spyOn(list.instance, 'scrollToOffset').mockImplementation();
  const size = {width: 300, height: 5000};
  for (const y of [100, 900]) {
    fireEvent.scroll(list, {nativeEvent: {contentOffset: {x: 0, y}, contentSize: size, layoutMeasurement: size}});
    page.current?.scrollUpTo(200);
  }
  expect(move.mock.calls).toEqual([[{offset: 200, animated: false}]]);
});
