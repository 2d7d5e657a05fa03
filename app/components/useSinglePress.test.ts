import {renderHook} from '@testing-library/react-native';
import {useSinglePress} from './useSinglePress';

test('a tap just after a late response doesn’t undo the change, but the next one does', async () => {
  const clock = jest.spyOn(Date, 'now');
  let respond = (_hasChanged: boolean) => {};
  const work = jest.fn(() => new Promise<boolean>(resolve => (respond = resolve)));
  const {result} = renderHook(() => useSinglePress(work));
  const pressAt = (time: number) => {
    clock.mockReturnValue(time);
    return result.current();
  };
  const first = pressAt(10_000);
  clock.mockReturnValue(13_000);
  respond(true);
  await first;
  await pressAt(13_200);
  expect(work).toHaveBeenCalledTimes(1);
  pressAt(13_500);
  expect(work).toHaveBeenCalledTimes(2);
});
