/** @jest-environment node */
import {idFromName} from '@/backend/ids';
import {PASSWORD} from '@/backend/seeds/people';
import {bindActionCreator} from '@/packages/common/Container';
import {outcome} from '@/packages/common/outcome';
import {getUserEducationList} from '../selectors/belongings';
import {userDetailById} from '../selectors/session';
import {addEducationRecord, deleteEducationRecord, fetchUserEducationRecord, setDefaultSchool} from './education';
import {loginWithPwd} from './session';
import {callsOf, startUserStore} from './startUserStore.fixture';

const userId = idFromName('林小满');

test('school records are updated from responses, and fetched again after each change', async () => {
  const {backend, store} = await startUserStore();
  await store.dispatch(loginWithPwd({username: '13800000001', password: PASSWORD}));
  const answer = (func: string, data?: unknown, more: object = {}) =>
    backend.control.answer({func, answer: {data, ...more}});
  const schools = () => getUserEducationList(store.getState(), userId).map(({objectId}) => objectId);
  const record = (objectId: string, year: number) => ({
    objectId,
    schoolName: '潮声中学',
    beginTime: [year, 9],
    isDefault: false,
  });
  const fetch = () => store.dispatch(fetchUserEducationRecord({userId}));

  answer('wexaFetchUserEducationHistoryList', [record('e1', 2020)]);
  await fetch();
  await fetch();
  expect(callsOf(backend, 'wexaFetchUserEducationHistoryList')).toHaveLength(1);

  const detail = {objectId: idFromName('detail:林小满'), userId, school: '潮声中学'};
  answer('wexaAddEducationRecord', record('e2', 2023), {detail});
  const school: any = {
    schoolCode: 'S002',
    schoolName: '潮声中学',
    beginTime: [2023, 9],
    endTime: [2026, 6],
    period: '高中',
  };
  await store.dispatch(addEducationRecord(school));
  expect(schools()).toEqual(['e2', 'e1']);
  expect(userDetailById(store.getState(), userId).school).toBe('潮声中学');
  expect(callsOf(backend, 'wexaAddEducationRecord')[0].params).toMatchObject({...school, userId});

  answer('wexaDeleteEducationRecord');
  await store.dispatch(deleteEducationRecord({educationId: 'e1'}));
  expect(schools()).toEqual(['e2']);
  await fetch();
  expect(callsOf(backend, 'wexaFetchUserEducationHistoryList')).toHaveLength(2);

  const choose = (params: any) => outcome(bindActionCreator(setDefaultSchool, store.dispatch), params);
  expect(await choose({schoolCode: 'S002'})).toEqual({ok: true, value: {}});
  backend.control.answer({func: 'wexaSetDefaultSchool', error: {code: 101, message: '没有'}});
  expect(await choose({schoolCode: 'S002', educationId: 'e2'})).toMatchObject({ok: false});
  expect(callsOf(backend, 'wexaSetDefaultSchool')).toHaveLength(1);
});
