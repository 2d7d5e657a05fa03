import {act, fireEvent, render, screen} from '@testing-library/react-native';
import {getRoutes, open} from '@/app/router';
import {SceneRouter} from '@/app/router/SceneRouter';
import {OverlayScenes} from './scenes';

const table = {
  scenes: OverlayScenes,
  TabBar: async () => ({default: () => null}),
  LoadFailed: () => null,
};
const names = () => getRoutes().map(({routeName}) => routeName);
const go = (step: () => unknown) => act(async () => void step());

beforeEach(async () => {
  render(<SceneRouter table={table} />);
  await go(() => open('HOME_TABS', {type: 'reset'}));
  await go(() => open('SETTING_VIEW'));
});

test('the sheet closes before the chosen action runs, and a double tap closes nothing else', async () => {
  const event = jest.fn(() => open('ABOUT_US'));
  await go(() => open('ACTION_SHEET', {operations: [{text: '关于', event}, {text: '无'}]}));
  const row = screen.getByText('关于');
  await go(() => {
    fireEvent.press(row);
    fireEvent.press(row);
  });
  expect(event).toHaveBeenCalledTimes(1);
  expect(names()).toEqual(['HOME_TABS', 'SETTING_VIEW', 'ABOUT_US']);
});

test('a double tap beside the sheet closes only the sheet', async () => {
  await go(() => open('ACTION_SHEET'));
  const rest = screen.getByLabelText('关闭');
  await go(() => {
    fireEvent.press(rest);
    fireEvent.press(rest);
  });
  expect(names()).toEqual(['HOME_TABS', 'SETTING_VIEW']);
});

test.each([
  ['高一三班级', '高一三班级'],
  ['高一年级三班', '高一年级...'],
])('the card of a joined class shows its name %s as %s and opens its page', async (name, short) => {
  jest.useFakeTimers();
  await go(() => open('GUIDANCE_N', {groupId: 'g1', name}));
  expect(screen.getByText(short)).toBeTruthy();
  await go(() => fireEvent.press(screen.getByText('去班级看看')));
  await go(() => jest.advanceTimersByTime(10));
  expect(names()).toEqual(['HOME_TABS', 'SETTING_VIEW', 'GROUP_DETAIL_VIEW']);
  jest.useRealTimers();
});
