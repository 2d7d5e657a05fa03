import {renderHook} from '@testing-library/react-native';
import {useReading} from './useReading';

jest.mock('@/app/router', () => ({useIsClosed: () => false}));
jest.mock('@/app/services/chats', () => ({markReadSoon: (markRead: () => void) => markRead(), cancelMarkRead() {}}));

test('notices are marked as read when they have loaded, and again when another conversation appears', () => {
  const [enter, leave] = [jest.fn(), jest.fn()];
  const states = [
    {isLoaded: false, conversationCount: 1},
    {isLoaded: true, conversationCount: 1},
    {isLoaded: true, conversationCount: 2},
  ];
  const {rerender, unmount} = renderHook(useReading, {initialProps: {...states[0], enter, leave}});
  const calls = states.map(state => {
    rerender({...state, enter, leave});
    return enter.mock.calls.length;
  });
  expect(calls).toEqual([0, 1, 2]);
  unmount();
  expect(leave).toHaveBeenCalledTimes(1);
});
