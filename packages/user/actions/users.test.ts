/** @jest-environment node */
import {idFromName} from '@/backend/ids';
import {PASSWORD} from '@/backend/seeds/people';
import {activeUserDetail} from '../selectors/session';
import {loginWithPwd} from './session';
import {startUserStore} from './startUserStore.fixture';
import {fetchUserDetailInfo, fetchUserInfo} from './users';

test('a cached response never replaces newer data of the user’s own detail', async () => {
  const {backend, store} = await startUserStore();
  await store.dispatch(loginWithPwd({username: '13800000001', password: PASSWORD}));
  const me = {userId: idFromName('林小满')};
  await store.dispatch(fetchUserDetailInfo(me));
  backend.db.update('UserDetail', activeUserDetail(store.getState()).id!, {personalSign: '新的'});
  await store.dispatch(fetchUserInfo(me));
  await store.dispatch(fetchUserDetailInfo(me));
  expect(activeUserDetail(store.getState()).personalSign).toBe('新的');
});
