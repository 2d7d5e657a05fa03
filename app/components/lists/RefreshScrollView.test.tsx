import {fireEvent, render, screen} from '@testing-library/react-native';
import {RefreshScrollView} from './RefreshScrollView';

test('tells of its end once, and again when its content has changed and is as high as before', () => {
  const onEndReached = jest.fn();
  render(<RefreshScrollView testID="page" onEndReached={onEndReached} />);
  const scrollTo = (y: number, height: number) =>
    fireEvent.scroll(screen.getByTestId('page'), {
      nativeEvent: {
        contentOffset: {y},
        contentSize: {width: 300, height},
        layoutMeasurement: {width: 300, height: 500},
      },
    });
  scrollTo(500, 1000);
  scrollTo(495, 1000);
  expect(onEndReached).toHaveBeenCalledTimes(1);
  // the next page came, and a refresh left the first one
  scrollTo(500, 2000);
  scrollTo(500, 1000);
  expect(onEndReached).toHaveBeenCalledTimes(2);
});
