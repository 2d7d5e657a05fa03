import {fireEvent, render, screen} from '@testing-library/react-native';
import {Provider} from 'react-redux';
import {setStore} from '@/app/services/currentStore';
import {createAppStore} from '@/app/store/createAppStore';
import {idFromName} from '@/backend/ids';
import {PASSWORD} from '@/backend/seeds/people';
import {createTestBackend, settle} from '@/backend/testBackend.fixture';
import {fetchUserEducationRecord} from '@/packages/user/actions/education';
import {loginWithPwd} from '@/packages/user/actions/session';
import {getOwnEducationList} from '@/packages/user/selectors/belongings';
import AddSchoolInfoScene from './AddSchoolInfoScene';

jest.mock('@/app/router', () => ({
  open: jest.fn(),
  popIfShowing: jest.fn(),
  setStatusBar: jest.fn(),
  useScene: () => ({id: 's', isShowing: () => true}),
}));

test('after adding his first school record the user also sees one for his current school', async () => {
  const {db} = await createTestBackend();
  const userId = idFromName('林小满');
  db.removeAll('Education', {user: userId});
  const store: any = createAppStore();
  setStore(store);
  await store.dispatch(loginWithPwd({username: '13800000001', password: PASSWORD}));
  await store.dispatch(fetchUserEducationRecord({userId}));
  const record = {schoolName: '潮声中学', schoolCode: 'S002', period: '初中', beginTime: [2019, 9], endTime: [2022, 6]};
  render(
    <Provider store={store}>
      <AddSchoolInfoScene {...(record as any)} />
    </Provider>,
  );
  fireEvent.press(screen.getByText('提交'));
  await settle();
  const held = getOwnEducationList(store.getState());
  expect(held.map(({schoolName, isDefault, beginTime}) => [schoolName, isDefault, beginTime])).toEqual([
    ['潮声中学', false, [2019, 9]],
    // the backend has created this record, without dates
    ['纸鹤中学', true, undefined],
  ]);
});
