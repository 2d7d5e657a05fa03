/** @jest-environment node */
import {type ChildProcess, spawn} from 'node:child_process';
import {chmodSync, mkdtempSync, readFileSync, rmSync, writeFileSync} from 'node:fs';
import {request} from 'node:http';
import {createServer} from 'node:net';
import {tmpdir} from 'node:os';
import {join} from 'node:path';

const ROOT = join(__dirname, '..');
const folder = mkdtempSync(join(tmpdir(), 'wexa-'));
const running: ChildProcess[] = [];
const files: string[] = [];

afterAll(() => {
  for (const child of running) child.kill();
  for (const path of [folder, ...files]) rmSync(path, {recursive: true, force: true});
});

const freePort = () =>
  new Promise<number>(resolve => {
    const probe = createServer().listen(0, () => {
      const {port} = probe.address() as {port: number};
      probe.close(() => resolve(port));
    });
  });

const signUp = (url: string, username: string) =>
  new Promise((resolve, reject) => {
    const sent = request(`${url}/1.1/users`, {method: 'POST'}, ({statusCode}) => resolve(statusCode));
    sent.on('error', reject).end(JSON.stringify({username, password: 'secret1'}));
  });

/** As `npm start` does it, with nothing in the place of the client. */
async function start() {
  const [PORT, BACKEND_PORT] = [await freePort(), await freePort()].map(String);
  const env = {...process.env, PATH: `${folder}:${process.env.PATH}`, PORT, BACKEND_PORT};
  const child = spawn('node', ['scripts/start.mjs'], {cwd: ROOT, env, stdio: ['ignore', 'pipe', 'inherit']});
  running.push(child);
  const file = join(ROOT, `.local/backend-${BACKEND_PORT}.json`);
  files.push(file);
  await new Promise<void>(resolve => {
    child.stdout.on('data', text => String(text).includes('Backend on') && resolve());
  });
  return {child, file, url: `http://localhost:${BACKEND_PORT}`};
}

test('two at once keep what each was told, also when their terminal windows close', async () => {
  writeFileSync(join(folder, 'npx'), '#!/bin/sh\nexec sleep 600\n');
  chmodSync(join(folder, 'npx'), 0o755);
  const both = [await start(), await start()];
  for (const [at, {url}] of both.entries()) {
    expect(await signUp(url, `newcomer${at}`)).toBe(200);
  }
  const ended = both.map(({child}) => new Promise(resolve => child.on('exit', resolve)));
  for (const {child} of both) child.kill('SIGHUP');
  expect(await Promise.all(ended)).toEqual([0, 0]);
  for (const [at, {url, file}] of both.entries()) {
    await expect(signUp(url, 'late')).rejects.toMatchObject({code: 'ECONNREFUSED'});
    const {_User: people} = JSON.parse(readFileSync(file, 'utf8'));
    expect(people.filter(({username}: any) => /^newcomer/.test(username))).toMatchObject([{username: `newcomer${at}`}]);
  }
});
