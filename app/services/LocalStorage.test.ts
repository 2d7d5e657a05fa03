import storage from 'expo-sqlite/kv-store';
import {settle} from '@/backend/testBackend.fixture';
import {LocalStorage} from './LocalStorage';

const {texts} = storage as unknown as {texts: Map<string, string>};

const call = (operation: (request: any) => void, request: object) =>
  new Promise<[error: unknown, result: any]>(resolve =>
    operation({...request, callback: (error: unknown, result: unknown) => resolve([error, result])}),
  );
const read = async (key: string) => (await call(LocalStorage.getObjData, {key}))[1];

test('values are stored under a prefix and merged field by field, and clearing them leaves other keys unchanged', async () => {
  texts.set('wexa_prod:user', '{}');
  await call(LocalStorage.saveObjData, {key: 'page', value: {a: {y: 2}, c: 1}});
  expect(texts.get('wexa_local_storage_prod:page')).toBe('{"a":{"y":2},"c":1}');
  LocalStorage.mergeObjData({key: 'page', value: {a: {x: 1}}});
  LocalStorage.mergeObjData({key: 'page', value: {b: [1]}});
  expect(await read('page')).toEqual({a: {x: 1, y: 2}, b: [1], c: 1});
  LocalStorage.clearAllData();
  await settle();
  expect([...texts.keys()]).toEqual(['wexa_prod:user']);
});

test('missing and invalid values are reported to the callback, never thrown', async () => {
  for (const value of [0, false, '', undefined]) {
    expect(await call(LocalStorage.saveObjData, {key: 'k', value})).toEqual(['Invalid Params', undefined]);
  }
  expect(await call(LocalStorage.getObjData, {key: 'never'})).toEqual([undefined, undefined]);
  await call(LocalStorage.saveStrData, {key: 'broken', value: '{'});
  expect((await call(LocalStorage.getObjData, {key: 'broken'}))[0]).toBeInstanceOf(SyntaxError);
  const circular: any = {};
  circular.self = circular;
  expect((await call(LocalStorage.saveObjData, {key: 'k', value: circular}))[0]).toBeInstanceOf(TypeError);
});
