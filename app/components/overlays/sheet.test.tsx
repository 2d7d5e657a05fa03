import {act, render, screen} from '@testing-library/react-native';
import {Text} from 'react-native';
import {open} from '@/app/router';
import {SceneRouter} from '@/app/router/SceneRouter';
import type {SceneTable} from '@/app/router/sceneTable';
import {showSheet} from './DialogManager';
import {OverlayHost} from './OverlayHost';

const table: SceneTable = {scenes: [], TabBar: async () => ({default: () => null}), LoadFailed: () => null};

test.each([
  ['the next scene', () => open('MY_WALLET')],
  ['the way home', () => open('HOME_TABS', {type: 'reset'})],
])('what a page has laid over itself goes with it: %s', async (_name, leave) => {
  render(
    <>
      <SceneRouter table={table} />
      <OverlayHost />
    </>,
  );
  await act(async () => open('ADD_SCHOOL_INFO', {} as never));
  act(() => showSheet(<Text>选择月份</Text>));
  expect(screen.getByText('选择月份')).toBeTruthy();
  await act(async () => leave());
  expect(screen.queryByText('选择月份')).toBeNull();
});
