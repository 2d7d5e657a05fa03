import {getClientInfo} from '@/packages/common/cloud/run';
import * as user from '.';
import {init, reducer, serviceProvider, serviceWEXA, userInfoById} from '.';
import {UserInfo} from './records/UserInfo';

test('another user service also provides the reducer’s records, until the default one is installed again', () => {
  class Member extends UserInfo {}
  const add = (id: string) =>
    reducer(undefined, {type: 'UPDATE_USERS', payload: {userList: [{userInfo: {id, nickname: '小满'}}]}});

  init({service: {...serviceWEXA, UserInfo: Member}, version: '1.2.3', platform: 'ios'});
  expect(userInfoById({user: add('u1')} as any, 'u1')).toBeInstanceOf(Member);

  init({version: ''});
  expect(serviceProvider.getCurrentService()).toBe(serviceWEXA);
  expect(userInfoById({user: add('u1')} as any, 'u1')).not.toBeInstanceOf(Member);
  expect(getClientInfo()).toMatchObject({version: '1.2.3', platform: 'ios'});
});

test('no export of the package is undefined', () => {
  // the type of the service allows any name, so the compiler can't check this
  expect(Object.entries(user).flatMap(([name, value]) => (value === undefined ? [name] : []))).toEqual([]);
});
