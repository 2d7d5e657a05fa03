/** @jest-environment node */
import {mkdtempSync, readFileSync, rmSync, symlinkSync} from 'node:fs';
import {tmpdir} from 'node:os';
import {join} from 'node:path';
import {createDatabase} from './database';
import {autosaveToFile, loadFromFile} from './files';

const folder = mkdtempSync(join(tmpdir(), 'wexa-'));
afterAll(() => rmSync(folder, {recursive: true}));

test('data that didn’t fit on the disk is written once there is space, even if the process ends before the next attempt', () => {
  jest.useFakeTimers();
  const logged = jest.spyOn(console, 'error').mockImplementation(() => undefined);
  const db = createDatabase();
  const file = join(folder, 'data.json');
  const write = autosaveToFile(db, file);
  const storedPhones = () => {
    const found = createDatabase();
    loadFromFile(found, file);
    return found.find('PhoneProof').map(({phone}) => phone);
  };
  const fillDisk = () => symlinkSync('/dev/full', `${file}.new`);
  const addPhone = (phone: string) => db.create('PhoneProof', {phone, expires: ''});

  addPhone('1');
  jest.runOnlyPendingTimers();
  fillDisk();
  addPhone('2');
  jest.runOnlyPendingTimers();
  expect(logged.mock.calls.flat().join()).toContain('ENOSPC');
  expect(storedPhones()).toEqual(['1']);
  rmSync(`${file}.new`);
  jest.runOnlyPendingTimers();
  expect(storedPhones()).toEqual(['1', '2']);

  fillDisk();
  addPhone('3');
  jest.runOnlyPendingTimers();
  rmSync(`${file}.new`);
  write();
  expect(storedPhones()).toEqual(['1', '2', '3']);
  expect(jest.getTimerCount()).toBe(0);
  expect(readFileSync(file, 'utf8')).toContain('PhoneProof');
});
