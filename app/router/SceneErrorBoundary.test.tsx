import {fireEvent, render, screen} from '@testing-library/react-native';
import {Text} from 'react-native';
import {SceneErrorBoundary} from './SceneErrorBoundary';

let nickname = '';
function Broken() {
  if (!nickname) throw new Error('no name');
  return <Text>{nickname}</Text>;
}

const LoadFailed = ({reload}: {reload: () => void}) => <Text onPress={reload}>again</Text>;

test('a scene that fails to render leaves the others intact, is reported and can be tried again', () => {
  jest.useFakeTimers();
  jest.spyOn(console, 'error').mockImplementation();
  render(
    <>
      <Text>发现</Text>
      <SceneErrorBoundary LoadFailed={LoadFailed}>
        <Broken />
      </SceneErrorBoundary>
    </>,
  );
  expect(screen.getByText('发现')).toBeTruthy();
  expect(() => jest.runAllTimers()).toThrow('no name');
  nickname = '小满';
  fireEvent.press(screen.getByText('again'));
  expect(screen.getByText('小满')).toBeTruthy();
});
