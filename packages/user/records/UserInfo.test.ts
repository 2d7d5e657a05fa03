import {UserInfo} from './UserInfo';

test('a user from the backend is converted to the fields of the record', () => {
  const raw = {
    objectId: 'u1',
    mobilePhoneNumber: '13800000000',
    detail: {objectId: 'd1'},
    sessionToken: 'secret',
    nickname: '小满',
  };
  expect(UserInfo.parseAsPureObject(raw)).toEqual({id: 'u1', phone: '13800000000', detailId: 'd1', nickname: '小满'});
  expect(UserInfo.parseAsImmutable({id: 'u2', detail: undefined}).toObject()).toMatchObject({
    id: 'u2',
    nickname: '没有名字你是要上天吗',
    emailVerified: false,
  });
});
