import {getClient} from '@/packages/common/cloud/run';
import * as user from '.';
import {init, reducer, serviceProvider, serviceWEXA, userInfoById} from '.';
import {UserInfo} from './records/UserInfo';

test('another service takes over for the reducer too, until the own one is installed again', () => {
  class Member extends UserInfo {}
  const add = (id: string) =>
    reducer(undefined, {type: 'UPDATE_USERS', payload: {userList: [{userInfo: {id, nickname: '小满'}}]}});

  init({service: {...serviceWEXA, UserInfo: Member}, version: '1.2.3', platform: 'ios'});
  expect(userInfoById({user: add('u1')} as any, 'u1')).toBeInstanceOf(Member);

  init({version: ''});
  expect(serviceProvider.getCurrentService()).toBe(serviceWEXA);
  expect(userInfoById({user: add('u1')} as any, 'u1')).not.toBeInstanceOf(Member);
  expect(getClient()).toMatchObject({version: '1.2.3', platform: 'ios'});
});

test('each name that the package offers stands for something', () => {
  // the compiler takes any name from the service
  expect(Object.entries(user).flatMap(([name, value]) => (value === undefined ? [name] : []))).toEqual([]);
});
