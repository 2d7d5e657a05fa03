import {act, fireEvent, render, screen} from '@testing-library/react-native';
import {Provider} from 'react-redux';
import {createAppStore} from '@/app/store/createAppStore';
import {settle} from '@/backend/testBackend.fixture';
import {searchSchool} from '@/packages/content/api/SchoolApi';
import {SchoolListView} from './SchoolListView';

jest.mock('@/app/router', () => ({
  open: jest.fn(),
  popIfShowing: jest.fn(),
  setStatusBar: jest.fn(),
  useScene: () => ({id: 's', isShowing: () => true}),
}));
jest.mock('@/packages/content/api/SchoolApi', () => ({
  getHotSchool: async () => [],
  searchSchool: jest.fn(async () => [{name: '潮声中学', code: 'S002'}]),
}));

test('a late location doesn’t replace the results of a search, but the button for the location does', async () => {
  let locate = (_place: object) => {};
  const props = {isAutoPosition: true, getLocationInfo: () => new Promise(resolve => (locate = resolve))} as any;
  render(
    <Provider store={createAppStore() as any}>
      <SchoolListView {...props} />
    </Provider>,
  );
  const field = screen.getByPlaceholderText('搜索你的学校');
  fireEvent.changeText(field, '潮声');
  fireEvent(field, 'submitEditing');
  await act(async () => locate({province: '海省'}));
  await settle();
  expect(searchSchool).toHaveBeenCalledTimes(1);
  fireEvent.press(screen.getByText('当前位置'));
  await act(async () => locate({province: '海省'}));
  await settle();
  expect(searchSchool).toHaveBeenLastCalledWith(expect.objectContaining({searchKey: '潮声', province: '海省'}));
});
