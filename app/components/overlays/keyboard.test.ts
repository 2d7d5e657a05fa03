import {footAbove} from './keyboard';

const mockSystem = {osName: 'ios'};
jest.mock('@/app/platform/os', () => ({
  get osName() {
    return mockSystem.osName;
  },
}));
jest.mock('../pageMetrics', () => ({PAGE_PADDING_BOTTOM: 34}));

test.each([
  ['ios', 0, 34],
  ['ios', 300, 300],
  ['android', 0, 34],
  ['android', 300, 334],
])('on %s a keyboard of %i leaves free what stands %i above the edge', (osName, keyboard, foot) => {
  mockSystem.osName = osName;
  expect(footAbove(keyboard)).toBe(foot);
});
