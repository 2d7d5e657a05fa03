import {act, fireEvent, render, screen} from '@testing-library/react-native';
import {Text} from 'react-native';
import {open} from '@/app/router';
import {SceneRouter} from '@/app/router/SceneRouter';
import type {SceneTable} from '@/app/router/sceneTable';
import {loadOnce} from '@/packages/common/useLazyModule';
import {hideDialog, hideGuide, showDialog, showGuidance, showSheet} from './DialogManager';
import {loadGuidance, OverlayHost} from './OverlayHost';

const table: SceneTable = {scenes: [], TabBar: async () => ({default: () => null}), LoadFailed: () => null};
const onConfirm = () => undefined;
const CLOSED = 400;

const shown = () => ['选择月份', '删除吗', '长按文章'].filter(text => screen.queryByText(text));

test.each([
  ['opening another scene', () => open('MY_WALLET')],
  ['returning to the home tabs', () => open('HOME_TABS', {type: 'reset'})],
])('leaving a page closes its overlays, unless staysOnPageChange is set: %s', async (_name, leave) => {
  jest.useFakeTimers();
  await loadOnce(loadGuidance);
  render(
    <>
      <SceneRouter table={table} />
      <OverlayHost />
    </>,
  );
  const leaveIt = async () => {
    await act(async () => leave());
    act(() => jest.advanceTimersByTime(CLOSED));
  };
  await act(async () => open('ADD_SCHOOL_INFO', {} as never));
  act(() => {
    showSheet(<Text>选择月份</Text>);
    showDialog({bodyText: '删除吗', onConfirm});
    showGuidance({guidanceText: '长按文章'});
  });
  // an action sheet doesn't count as another page
  await act(async () => open('ACTION_SHEET'));
  expect(shown()).toHaveLength(3);
  await leaveIt();
  expect(shown()).toEqual([]);

  await act(async () => open('ADD_SCHOOL_INFO', {} as never));
  act(() => {
    showDialog({bodyText: '删除吗', onConfirm, staysOnPageChange: true});
    showGuidance({guidanceText: '长按文章', staysOnPageChange: true});
  });
  await leaveIt();
  expect(shown()).toHaveLength(2);
  act(() => [hideDialog, hideGuide].forEach(hide => void hide()));
});

test('an overlay never shows if the user has left its page before', async () => {
  jest.useFakeTimers();
  await loadOnce(loadGuidance);
  const router = <SceneRouter table={table} />;
  const {rerender} = render(
    <>
      {router}
      {null}
    </>,
  );
  await act(async () => open('ADD_SCHOOL_INFO', {} as never));
  showDialog({bodyText: '删除吗', onConfirm});
  showGuidance({guidanceText: '长按文章'});
  await act(async () => open('MY_WALLET'));
  rerender(
    <>
      {router}
      <OverlayHost />
    </>,
  );
  act(() => jest.advanceTimersByTime(CLOSED));
  expect(shown()).toEqual([]);
});

test('leaving a page calls onClose only if the user hasn’t answered the dialog', async () => {
  jest.useFakeTimers();
  const onClose = jest.fn();
  render(
    <>
      <SceneRouter table={table} />
      <OverlayHost />
    </>,
  );
  const ask = async () => {
    await act(async () => open('ADD_SCHOOL_INFO', {} as never));
    act(() => showDialog({bodyText: '删除吗', onConfirm, onClose}));
  };
  await ask();
  fireEvent.press(screen.getByText('确定'));
  await act(async () => open('MY_WALLET'));
  expect(onClose).not.toHaveBeenCalled();

  await ask();
  await act(async () => open('MY_WALLET'));
  await act(async () => open('ADD_SCHOOL_INFO', {} as never));
  expect(onClose).toHaveBeenCalledTimes(1);
  act(() => hideDialog());
});
