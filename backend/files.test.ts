/** @jest-environment node */
import {mkdtempSync, readFileSync, rmSync, symlinkSync} from 'node:fs';
import {tmpdir} from 'node:os';
import {join} from 'node:path';
import {createDatabase} from './database';
import {persistToFile, readFromFile} from './files';

const folder = mkdtempSync(join(tmpdir(), 'wexa-'));
afterAll(() => rmSync(folder, {recursive: true}));

test('data that a full disk refused is written once there is space, also when the process ends before the next try', () => {
  jest.useFakeTimers();
  const said = jest.spyOn(console, 'error').mockImplementation(() => undefined);
  const db = createDatabase();
  const file = join(folder, 'data.json');
  const write = persistToFile(db, file);
  const held = () => {
    const found = createDatabase();
    readFromFile(found, file);
    return found.find('PhoneProof').map(({phone}) => phone);
  };
  const fill = () => symlinkSync('/dev/full', `${file}.new`);
  const say = (phone: string) => db.create('PhoneProof', {phone, expires: ''});

  say('1');
  jest.runOnlyPendingTimers();
  fill();
  say('2');
  jest.runOnlyPendingTimers();
  expect(said.mock.calls.flat().join()).toContain('ENOSPC');
  expect(held()).toEqual(['1']);
  rmSync(`${file}.new`);
  jest.runOnlyPendingTimers();
  expect(held()).toEqual(['1', '2']);

  fill();
  say('3');
  jest.runOnlyPendingTimers();
  rmSync(`${file}.new`);
  write();
  expect(held()).toEqual(['1', '2', '3']);
  expect(jest.getTimerCount()).toBe(0);
  expect(readFileSync(file, 'utf8')).toContain('PhoneProof');
});
