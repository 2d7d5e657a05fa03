import {Platform} from 'react-native';
import {footAbove} from './keyboard';

jest.mock('react-native-safe-area-context', () => ({
  initialWindowMetrics: {insets: {top: 0, bottom: 34, left: 0, right: 0}},
}));

test.each([
  ['ios', 0, 34],
  ['ios', 300, 300],
  ['android', 0, 34],
  ['android', 300, 334],
] as const)('on %s a keyboard of %i leaves free what stands %i above the edge', (system, keyboard, foot) => {
  Platform.OS = system;
  expect(footAbove(keyboard)).toBe(foot);
});
