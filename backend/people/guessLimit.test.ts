/** @jest-environment node */
import {request} from 'node:http';
import AV from 'leancloud-storage/core';
import type {Backend} from '../backend';
import {startServer} from '../httpServer';
import {idFromName} from '../ids';
import {createTestBackend} from '../testBackend.fixture';
import {openSession} from './sessions';

const TEACHER = '13800000002';

let backend: Backend;

beforeEach(async () => {
  backend = await createTestBackend();
});

const sendFrom = async (address: string, route: string, body: object, token?: string) => {
  const [method, path] = route.split(' ');
  const caller = {headers: {'X-LC-Session': token}, address, origin: 'http://backend.test', isLocal: false};
  const answer = await backend.request({...caller, method, path: `/1.1${path}`, body: JSON.stringify(body)});
  const {code, result} = JSON.parse(answer.body as string);
  return code ?? result ?? 'no refusal';
};
const reset = (address: string, code: string) =>
  sendFrom(address, `PUT /resetPasswordBySmsCode/${code}`, {password: 'another1'});

test('wrong SMS codes without a mobile number invalidate no code, but block the IP address after a hundred', async () => {
  await AV.User.requestPasswordResetBySmsCode(TEACHER);
  const {code} = backend.db.first('SmsCode', {phone: TEACHER})!;
  for (let guess = 0; guess < 100; guess += 1) expect(await reset('school', `wrong${guess}`)).toBe(603);
  expect([await reset('school', 'wrong'), await reset('school', code)]).toEqual([601, 601]);
  expect(await reset('home', code)).toBe('no refusal');

  const server = await startServer({backend});
  const path = `${server.url}/1.1/resetPasswordBySmsCode/wrong`;
  const body = '{"password": "another1"}';
  await new Promise(resolve => request(path, {method: 'PUT'}, answer => answer.resume().on('end', resolve)).end(body));
  await server.close();
  expect(backend.db.find('WrongGuess').at(-1)).toMatchObject({address: '127.0.0.1'});
});

test('wrong passwords and class codes are counted together, for ten minutes', async () => {
  const logIn = (password: string) => sendFrom('school', 'POST /login', {username: TEACHER, password});
  const token = openSession(backend.db, idFromName('陆听潮'));
  const join = (inviteCode: string) =>
    sendFrom('school', 'POST /functions/wexaJoinGroupViaInviteCode', {inviteCode}, token);
  const verify = (inviteCode: string) =>
    sendFrom('school', 'POST /functions/wexaVerifyInviteCode', {inviteCode, groupType: 'classSite'});
  for (let guess = 0; guess < 33; guess += 1) {
    expect(await logIn('wrong')).toBe(210);
    expect(await join('none')).toMatchObject({inviteCodeStatus: 10018});
    expect(await verify('none')).toEqual({isValid: false});
  }
  expect([await logIn('wexa1234'), await verify('CR2A')]).toEqual(['no refusal', {isValid: true}]);
  expect(await logIn('wrong')).toBe(210);
  expect([await logIn('wexa1234'), await join('CR2A'), await verify('CR2A')]).toEqual([601, 601, 601]);

  jest.spyOn(Date, 'now').mockReturnValue(Date.now() + 11 * 60000);
  expect(await logIn('wexa1234')).toBe('no refusal');
  jest.restoreAllMocks();
});
