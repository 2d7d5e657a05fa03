/** @jest-environment node */
import {type ChildProcess, spawn, spawnSync} from 'node:child_process';
import {chmodSync, cpSync, mkdirSync, mkdtempSync, readdirSync, readFileSync, rmSync, writeFileSync} from 'node:fs';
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

/** Runs `scripts/start.mjs` with a fake `npx` that does nothing, so that only the backend starts. */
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

test('two backends that run at once keep separate data, also when their terminals close', async () => {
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

test('a port that is not a number is refused with one line', () => {
  const env = {...process.env, PORT: 'abc'};
  const {status, stderr} = spawnSync('node', ['scripts/start.mjs'], {cwd: ROOT, env});
  expect([status, String(stderr)]).toEqual([1, 'PORT and BACKEND_PORT must be numbers from 1 to 65535.\n']);
});

test('if a port is in use, the message suggests a command with two free ports', async () => {
  const taken = createServer().listen(await freePort());
  const {port} = taken.address() as {port: number};
  const free = await freePort();
  const suggestedPorts = (PORT: number, BACKEND_PORT: number, ...options: string[]) => {
    const env = {...process.env, PORT: String(PORT), BACKEND_PORT: String(BACKEND_PORT)};
    const {stderr} = spawnSync('node', ['scripts/start.mjs', ...options], {cwd: ROOT, env});
    const command = ['npm start', ...options].join(' -- ');
    return new RegExp(`PORT=(\\d+) BACKEND_PORT=(\\d+) ${command}\n`).exec(String(stderr))?.slice(1).map(Number);
  };
  const [client, backend] = suggestedPorts(port, free) ?? [];
  const both = suggestedPorts(port, port, '--phone') ?? [];
  taken.close();
  expect([client > port, backend]).toEqual([true, free]);
  expect([both.every(each => each > port), new Set(both).size]).toEqual([true, 2]);
});

/** Creates a clone with a fake `npm`, which records its first argument and then runs `commands`. */
function cloneWith(name: string, commands: string) {
  const clone = join(folder, name);
  const npmCalls = join(clone, 'npmCalls');
  cpSync(join(ROOT, 'scripts/lib'), join(clone, 'scripts/lib'), {recursive: true});
  writeFileSync(join(clone, 'package-lock.json'), 'one');
  mkdirSync(join(clone, 'bin'));
  writeFileSync(join(clone, 'bin/npm'), `#!/bin/sh\necho $1 >> "${npmCalls}"\n${commands}\n`);
  chmodSync(join(clone, 'bin/npm'), 0o755);
  return {
    clone,
    npmCalls: () => readFileSync(npmCalls, 'utf8').trim().split('\n'),
    install: (FAILS = '') => {
      const env = {...process.env, PATH: `${join(clone, 'bin')}:${process.env.PATH}`, FAILS};
      const command = "import('./scripts/lib/install.mjs').then(it => it.ensurePackages())";
      const child = spawn('node', ['-e', command], {cwd: clone, env, stdio: 'ignore'});
      return new Promise<number | null>(resolve => child.on('exit', resolve));
    },
  };
}

test('after an interrupted installation all packages are installed again, and after a change of package-lock.json only the new ones', async () => {
  // like the real npm, the fake one creates `node_modules` before all packages are installed
  const {clone, npmCalls, install} = cloneWith('clone', 'mkdir -p node_modules\n[ "$FAILS" ] && kill $$\nexit 0');
  for (const fails of ['yes', '', '']) {
    await install(fails);
    expect(readdirSync(join(clone, '.local'))).toEqual([]);
  }
  writeFileSync(join(clone, 'package-lock.json'), 'two');
  for (const fails of ['yes', '', '']) await install(fails);
  expect(npmCalls()).toEqual(['ci', 'ci', 'install', 'ci']);
});

test('if two processes start in a new clone, only one installs packages, even if an earlier one died while installing', async () => {
  const {clone, npmCalls, install} = cloneWith('busy', 'sleep 1\nmkdir -p node_modules');
  const {pid} = spawnSync('true');
  mkdirSync(join(clone, '.local'));
  writeFileSync(join(clone, '.local/installing'), String(pid));
  expect(await Promise.all([install(), install()])).toEqual([0, 0]);
  expect(npmCalls()).toEqual(['ci']);
});

test('packages that were installed by hand are installed again only after package-lock.json changes', async () => {
  const {clone, npmCalls, install} = cloneWith('own', 'exit 0');
  const one = {'node_modules/one': {integrity: '1'}};
  const list = (packages: object) => JSON.stringify({packages});
  mkdirSync(join(clone, 'node_modules'));
  writeFileSync(join(clone, 'node_modules/.package-lock.json'), list(one));
  writeFileSync(join(clone, 'package-lock.json'), list({'': {}, ...one, 'node_modules/for-macs': {optional: true}}));
  await install();
  expect(npmCalls).toThrow('ENOENT');
  writeFileSync(join(clone, 'package-lock.json'), list({'node_modules/one': {integrity: '2'}}));
  await install();
  expect(npmCalls()).toEqual(['ci']);
});
