import {act, renderHook} from '@testing-library/react-native';
import {DeviceEventEmitter, Platform} from 'react-native';
import {bottomInset, useKeyboardHeight} from './keyboard';

jest.mock('react-native-safe-area-context', () => ({
  initialWindowMetrics: {insets: {top: 0, bottom: 34, left: 0, right: 0}},
}));

test.each([
  ['ios', 0, 34],
  ['ios', 300, 300],
  ['android', 0, 34],
  ['android', 300, 334],
] as const)(
  'on %s, with a keyboard of the height %i, a page leaves %i points free at the bottom',
  (system, keyboard, foot) => {
    Platform.OS = system;
    expect(bottomInset(keyboard)).toBe(foot);
  },
);

test('on iOS the height changes when the keyboard starts to move', () => {
  const {result} = renderHook(useKeyboardHeight);
  const say = (event: string) => act(() => DeviceEventEmitter.emit(event, {endCoordinates: {height: 300}}));
  say('keyboardWillShow');
  expect(result.current).toBe(300);
  say('keyboardWillHide');
  expect(result.current).toBe(0);
});
