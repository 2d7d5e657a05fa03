import {act, fireEvent, render, screen} from '@testing-library/react-native';
import {Text, View} from 'react-native';
import {blockPresses} from '@/app/router/PressGuard';
import {HeadedPage} from './HeadedPage';

jest.mock('@/app/router', () => ({setStatusBar: jest.fn()}));
jest.mock('@/app/router/PressGuard', () => ({blockPresses: jest.fn()}));
jest.mock('@/app/router/SceneHost', () => ({useScene: () => ({isShowing: () => true})}));

let renders = 0;
function Head() {
  renders += 1;
  return <Text>name and picture</Text>;
}

test('scrolling updates the bar without re-rendering the head', async () => {
  render(
    <HeadedPage head={<Head />} picture={<View />} headHeight={300} renderBar={section => <Text>{section}</Text>}>
      <Text>tabs</Text>
    </HeadedPage>,
  );
  await act(async () => {});
  const before = renders;
  const scrollTo = (y: number) =>
    fireEvent.scroll(screen.getByText('tabs'), {
      nativeEvent: {
        contentOffset: {x: 0, y},
        contentSize: {width: 300, height: 2000},
        layoutMeasurement: {width: 300, height: 600},
      },
    });
  scrollTo(290);
  expect(screen.getByText('belowHead')).toBeTruthy();
  scrollTo(0);
  expect(screen.getByText('head')).toBeTruthy();
  expect(renders).toBe(before);
});

test('presses are ignored for a moment when something that loads late moves the tabs', () => {
  const belowHead = <Text>columns</Text>;
  render(
    <HeadedPage head={<Head />} picture={<View />} headHeight={300} belowHead={belowHead} renderBar={() => null}>
      <Text>tabs</Text>
    </HeadedPage>,
  );
  const layOut = (height: number) =>
    fireEvent(screen.getByText('columns'), 'layout', {nativeEvent: {layout: {height}}});
  layOut(12);
  // the same number of points on a phone, rounded to whole pixels at another position
  layOut(12.4);
  expect(blockPresses).not.toHaveBeenCalled();
  layOut(202);
  expect(blockPresses).toHaveBeenCalledTimes(1);
});
