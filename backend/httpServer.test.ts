/** @jest-environment node */
import {mkdirSync, mkdtempSync, rmSync, writeFileSync} from 'node:fs';
import {type IncomingHttpHeaders, request} from 'node:http';
import {tmpdir} from 'node:os';
import {join} from 'node:path';
import {type RunningServer, type ServerOptions, startServer} from './httpServer';

let server: RunningServer | undefined;
let folder: string;

beforeEach(() => {
  folder = mkdtempSync(join(tmpdir(), 'wexa-'));
});
afterEach(async () => {
  await server?.close();
  server = undefined;
  rmSync(folder, {recursive: true});
});

async function start(options: ServerOptions = {}) {
  await server?.close();
  server = await startServer({quiet: true, seed: 'empty', ...options});
  return server.url;
}

interface Sent {
  method?: string;
  headers?: Record<string, string>;
  body?: unknown;
}

/** Uses Node's own client, which sends paths and headers unchanged, unlike `fetch`. */
const send = (address: string, path: string, {method = 'GET', headers, body}: Sent = {}) =>
  new Promise<{status?: number; headers: IncomingHttpHeaders; text: string}>((resolve, reject) => {
    const sent = request(address, {path, method, headers}, async response => {
      const chunks: Buffer[] = [];
      for await (const chunk of response) chunks.push(chunk);
      resolve({status: response.statusCode, headers: response.headers, text: Buffer.concat(chunks).toString()});
    });
    sent.on('error', reject).end(typeof body === 'string' ? body : body && JSON.stringify(body));
  });

const service = async (path: string, sent?: Sent) => JSON.parse((await send(server!.url, `/1.1${path}`, sent)).text);

test('a restart loses neither objects nor uploads', async () => {
  const file = join(folder, 'data.json');
  const before = await start({file});
  const login = {username: '13800000001', password: 'wexa1234'};
  const {sessionToken} = await service('/login', {method: 'POST', body: login});

  const fields = {name: '声音.mp3', mime_type: 'audio/mpeg'};
  const target = await service('/fileTokens', {method: 'POST', body: fields});
  const part = (head: string, value: string) => `--line\r\nContent-Disposition: form-data; ${head}\r\n\r\n${value}\r\n`;
  const form =
    part('name="key"', target.key) +
    part('name="token"', target.token) +
    part('name="file"; filename="声音.mp3"\r\nContent-Type: audio/mpeg', '01\r\n456789');
  const headers = {'Content-Type': 'multipart/form-data; boundary=line'};
  const upload = await send(before, '/upload', {method: 'POST', headers, body: `${form}--line--\r\n`});
  expect(upload.status).toBe(200);

  const after = await start({file});
  const me = await service('/users/me', {headers: {'X-LC-Session': sessionToken}});
  expect(me).toMatchObject({nickname: '林小满', sessionToken});
  expect(me.avatar).toContain(`${after}/pictures/`);
  const piece = await send(after, new URL(target.url).pathname, {headers: {Range: 'bytes=3-5'}});
  expect([piece.status, piece.headers['content-range'], piece.text]).toEqual([206, 'bytes 3-5/10', '\n45']);
});

test('the server also serves the web client, but no files outside the client’s folder', async () => {
  const clientDir = join(folder, 'client');
  mkdirSync(clientDir);
  writeFileSync(join(clientDir, 'index.html'), 'the client');
  writeFileSync(join(clientDir, 'app.js'), 'run()');
  writeFileSync(join(folder, 'secret.txt'), 'hidden words');
  const url = await start({clientDir});
  expect(await send(url, '/')).toMatchObject({status: 200, text: 'the client'});
  expect(await send(url, '/feed/1')).toMatchObject({status: 200, text: 'the client'});
  expect(await send(url, '/app.js?v=1')).toMatchObject({status: 200, text: 'run()'});
  expect(await send(url, '/feed/100%')).toMatchObject({status: 200, text: 'the client'});
  for (const path of ['/gone.js', '/../secret.txt', '/..%2Fsecret.txt', '/1.1/unknown']) {
    expect(await send(url, path)).toMatchObject({status: 404, text: expect.not.stringContaining('hidden')});
  }
  const upload = await service('/files/page.html', {method: 'POST', body: '<script>run()</script>'});
  const {pathname} = new URL(upload.url);
  for (const path of [
    pathname,
    `/${pathname}`,
    `${pathname}/`,
    pathname.replace('files/', 'files//'),
    `/x/..${pathname}`,
  ]) {
    const {status, headers} = await send(url, path);
    expect([path, status, headers['content-security-policy']]).toEqual([path, 200, 'sandbox']);
  }
  for (const path of [pathname.replace('f', '%66'), `.${pathname}`, `:1${pathname}`, `@elsewhere.example${pathname}`]) {
    expect((await send(url, path)).text).not.toContain('run()');
  }
});

test('the backend’s web pages may run scripts, and a frame never loads the client', async () => {
  writeFileSync(join(folder, 'index.html'), 'the client');
  const url = await start({clientDir: folder});
  const headers = {'Sec-Fetch-Dest': 'iframe'};
  for (const path of ['/story', '/nowhere']) {
    const page = await send(url, path, {headers});
    expect([page.status, page.headers['content-security-policy']]).toEqual([200, undefined]);
    expect(page.text).toContain('应用告诉这一页');
  }
});

test('requests for pages of a client that is served elsewhere are redirected there', async () => {
  const url = await start({clientUrl: 'http://localhost:8081'});
  const {status, headers} = await send(url, '/feed/5f1c?from=share');
  expect([status, headers.location]).toEqual([302, 'http://localhost:8081/feed/5f1c?from=share']);
  expect((await send(url, '/1.1/unknown')).status).toBe(404);
});

test('a request that is too large is refused', async () => {
  const url = await start();
  const body = JSON.stringify({name: 'x'.repeat(6 * 1024 * 1024)});
  expect(await send(url, '/1.1/files/log', {method: 'POST', body})).toMatchObject({status: 413});
  expect((await send(url, '/1.1/files/log', {method: 'POST', body: 'short'})).status).toBe(200);
  // a multipart form may be larger than 5 MB, but only uploads accept forms
  const field = (name: string, value: string) =>
    `--line\r\nContent-Disposition: form-data; name="${name}"\r\n\r\n${value}\r\n`;
  const form = `${field('username', '13800000001')}${field('password', 'wexa1234')}--line--\r\n`;
  const headers = {'Content-Type': 'multipart/form-data; boundary=line'};
  expect((await send(url, '/1.1/login', {method: 'POST', headers, body: form})).status).toBe(400);
});

test('only web pages of this machine or of the same host can call the service', async () => {
  const url = await start();
  const login = {method: 'POST', body: {username: '13800000001', password: 'wexa1234'}};
  const ask = async (origin?: string, host?: string) => {
    const headers = {...(origin && {Origin: origin}), ...(host && {Host: host})};
    const {status, headers: answered} = await send(url, '/1.1/login', {...login, headers});
    return [status, answered['access-control-allow-origin']];
  };
  for (const origin of ['https://elsewhere.example', 'http://localhost.elsewhere.example', 'null', 'x']) {
    expect([origin, ...(await ask(origin))]).toEqual([origin, 403, undefined]);
  }
  expect(await ask('http://192.168.1.5:8081', 'x y')).toEqual([403, undefined]);
  for (const origin of ['http://localhost:8081', 'http://127.0.0.1:9000'])
    expect(await ask(origin)).toEqual([200, origin]);
  // the browser of a phone in the same network
  expect(await ask('http://192.168.1.5:8081', '192.168.1.5:8700')).toEqual([200, 'http://192.168.1.5:8081']);
  expect(await ask()).toEqual([200, undefined]);

  // Firefox sends the origin "null" for pictures in the client's own frames
  const shown = {Origin: 'null', 'Sec-Fetch-Mode': 'no-cors'};
  expect((await send(url, '/pictures/cover/spring.png', {headers: shown})).status).toBe(200);
  expect((await send(url, '/1.1/login', {...login, headers: shown})).status).toBe(403);

  const asked = {'Access-Control-Request-Headers': 'content-type,x-lc-session'};
  const preflight = async (Origin: string) =>
    (await send(url, '/1.1/login', {method: 'OPTIONS', headers: {...asked, Origin}})).headers[
      'access-control-allow-headers'
    ];
  expect(await preflight('http://localhost:8081')).toBe('content-type,x-lc-session');
  expect(await preflight('https://elsewhere.example')).toBeUndefined();
});

test('control requests are only accepted from this machine', async () => {
  const url = await start();
  expect((await send(url, '/control/calls')).status).toBe(200);
  const headers = {Host: '192.168.1.5:8700', Origin: 'http://192.168.1.5:8081'};
  for (const path of ['/control/calls', '//control/calls']) expect((await send(url, path, {headers})).status).toBe(400);
  expect((await send(url, '/control/situation', {method: 'POST', headers, body: {name: 'school'}})).status).toBe(400);
});

test('with `url` the link in a mail ignores a forged Host header, and its page accepts a new password', async () => {
  const logged = jest.spyOn(console, 'log').mockImplementation(() => undefined);
  const linkAfter = async (options: ServerOptions) => {
    const url = await start({seed: 'school', quiet: false, ...options});
    const headers = {Host: 'elsewhere.example'};
    const body = {email: 'baizhi@example.org'};
    expect((await send(url, '/1.1/requestPasswordReset', {method: 'POST', headers, body})).status).toBe(200);
    return new URL(/http\S+/.exec(logged.mock.calls.flat().at(-1))![0]);
  };
  expect((await linkAfter({})).host).toBe('elsewhere.example');
  const {host, pathname} = await linkAfter({url: 'http://localhost:8700'});
  expect(host).toBe('localhost:8700');
  logged.mockRestore();

  const form = await send(server!.url, pathname);
  expect([form.status, form.headers['content-security-policy']]).toEqual([200, undefined]);
  const headers = {Origin: server!.url, 'Content-Type': 'application/x-www-form-urlencoded'};
  expect((await send(server!.url, pathname, {method: 'POST', headers, body: 'password=another1'})).status).toBe(200);
  const login = {username: 'baizhi@example.org', password: 'another1'};
  expect((await service('/login', {method: 'POST', body: login})).sessionToken).toBeTruthy();
});

test('a server that finds its port taken doesn’t change the data', async () => {
  const file = join(folder, 'data.json');
  const port = Number(new URL(await start({file})).port);
  const login = {username: '13800000001', password: 'wexa1234'};
  const {sessionToken} = await service('/login', {method: 'POST', body: login});
  await expect(startServer({port, file, quiet: true, seed: 'school'})).rejects.toMatchObject({code: 'EADDRINUSE'});
  await new Promise(resolve => setTimeout(resolve, 500));
  await start({file});
  expect(await service('/users/me', {headers: {'X-LC-Session': sessionToken}})).toMatchObject({nickname: '林小满'});
});
