import {renderHook} from '@testing-library/react-native';
import {useMarkAsRead} from './useMarkAsRead';

let mockIsShowing = true;
jest.mock('@/app/router', () => ({useIsClosed: () => false, useIsShowing: () => mockIsShowing}));
jest.mock('@/app/services/chats', () => ({markReadSoon: (markRead: () => void) => markRead(), cancelMarkRead() {}}));

test('notices are marked as read when they have loaded or another conversation appears, if the page is showing', () => {
  const [enter, leave] = [jest.fn(), jest.fn()];
  const states = [
    {isLoaded: false, conversationCount: 1},
    {isLoaded: true, conversationCount: 1},
    {isLoaded: true, conversationCount: 2},
    {isLoaded: false, conversationCount: 2, isCovered: true},
    {isLoaded: true, conversationCount: 2, isCovered: true},
    {isLoaded: true, conversationCount: 2},
  ];
  const {rerender, unmount} = renderHook(useMarkAsRead, {initialProps: {...states[0], enter, leave}});
  const calls = states.map(({isCovered = false, ...state}) => {
    mockIsShowing = !isCovered;
    rerender({...state, enter, leave});
    return enter.mock.calls.length;
  });
  expect(calls).toEqual([0, 1, 2, 2, 2, 3]);
  unmount();
  expect(leave).toHaveBeenCalledTimes(1);
});
