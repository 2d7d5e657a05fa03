import {fireEvent, render, screen} from '@testing-library/react-native';
import {FlatList, Text} from 'react-native';
import {RefreshScrollView} from './RefreshScrollView';

test('the end is told once for each content, although the next one may be as high', () => {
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
