import {renderHook} from '@testing-library/react-native';
import {useWhenShowing} from './useOnReturn';

let mockIsShowing = true;
jest.mock('@/app/router', () => ({
  useIsShowing: () => mockIsShowing,
  useScene: () => ({isShowing: () => mockIsShowing}),
}));

test('when a waiting action runs, it can leave another one for the next return', () => {
  const {result, rerender} = renderHook(useWhenShowing);
  const show = (isShowing: boolean) => {
    mockIsShowing = isShowing;
    rerender({});
  };
  const action = jest.fn();
  show(false);
  result.current(() => {
    // another page opens at once
    mockIsShowing = false;
    result.current(action);
  });
  show(true);
  expect(action).not.toHaveBeenCalled();
  show(false);
  show(true);
  expect(action).toHaveBeenCalledTimes(1);
});
