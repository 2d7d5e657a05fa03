import {act, fireEvent, render, screen} from '@testing-library/react-native';
import {Text, View} from 'react-native';
import {HeadedPage} from './HeadedPage';

jest.mock('@/app/router', () => ({setStatusBar: jest.fn()}));

let draws = 0;
function Head() {
  draws += 1;
  return <Text>who he is</Text>;
}

test('scrolling updates the bar without re-rendering the head', async () => {
  render(
    <HeadedPage head={<Head />} picture={<View />} headHeight={300} renderBar={place => <Text>{place}</Text>}>
      <Text>tabs</Text>
    </HeadedPage>,
  );
  await act(async () => {});
  const before = draws;
  const scrollTo = (y: number) =>
    fireEvent.scroll(screen.getByText('tabs'), {
      nativeEvent: {
        contentOffset: {x: 0, y},
        contentSize: {width: 300, height: 2000},
        layoutMeasurement: {width: 300, height: 600},
      },
    });
  scrollTo(290);
  expect(screen.getByText('past')).toBeTruthy();
  scrollTo(0);
  expect(screen.getByText('head')).toBeTruthy();
  expect(draws).toBe(before);
});
