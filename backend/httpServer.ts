import {createServer, type IncomingHttpHeaders, type IncomingMessage, type ServerResponse} from 'node:http';
import type {AddressInfo} from 'node:net';
import {type Backend, type BackendOptions, type BackendResponse, createBackend, type UploadForm} from './backend';
import {clientFile} from './clientFiles';
import {readForm} from './multipart';
import {serveRealtime} from './realtime/webSocket';

export interface ServerOptions extends BackendOptions {
  /** 0 means any free port. */
  port?: number;
  host?: string;
  /** The folder of the built web client, to be served at the same address. */
  clientDir?: string;
  /** The address of a web client that is served elsewhere: requests for its pages are redirected there. */
  clientUrl?: string;
  /** An existing backend, instead of a new one. */
  backend?: Backend;
}

export interface RunningServer {
  url: string;
  backend: Backend;
  close(): Promise<void>;
}

export async function startServer({
  port = 0,
  host = '127.0.0.1',
  clientDir,
  clientUrl,
  backend: existingBackend,
  ...options
}: ServerOptions = {}): Promise<RunningServer> {
  const server = createServer();
  await new Promise<void>((resolve, reject) => {
    server.once('error', reject);
    server.listen(port, host, resolve);
  });
  // the port serves as a lock: only the process that has it may open the data file
  const backend = existingBackend ?? createBackend(options);
  server.on('request', (request, response) => {
    respond(backend, {clientDir, clientUrl}, request, response).catch(error => {
      console.error(error);
      response.destroy();
    });
  });
  const closeRealtime = serveRealtime(backend.realtime, server);
  return {
    url: `http://${host}:${(server.address() as AddressInfo).port}`,
    backend,
    async close() {
      backend.close();
      closeRealtime();
      server.closeAllConnections();
      await new Promise(resolve => server.close(resolve));
    },
  };
}

type Client = Pick<ServerOptions, 'clientDir' | 'clientUrl'>;

async function respond(
  backend: Backend,
  {clientDir, clientUrl}: Client,
  request: IncomingMessage,
  out: ServerResponse,
) {
  const {method = 'GET', url: path = '/', headers} = request;
  out.setHeader('Vary', 'Origin');
  if (headers.origin !== undefined) {
    // in development the web client is served from another port
    if (isKnownSite(headers)) out.setHeader('Access-Control-Allow-Origin', headers.origin);
    else if (!isOnlyShown(request)) {
      out.writeHead(403).end();
      return;
    }
  }
  if (method === 'OPTIONS') {
    out.setHeader('Access-Control-Allow-Methods', 'GET, POST, PUT, DELETE');
    out.setHeader('Access-Control-Allow-Headers', headers['access-control-request-headers'] ?? '*');
    out.setHeader('Access-Control-Max-Age', '86400');
    out.writeHead(204).end();
    return;
  }
  const body = await bodyOf(request);
  if (body === undefined) {
    const refusal = JSON.stringify({code: 413, error: '内容过大'});
    send({status: 413, type: 'application/json; charset=utf-8', body: refusal}, undefined, out);
    return;
  }
  const forward = (target: string) =>
    backend.request({
      method,
      path: target,
      headers,
      body,
      origin: `http://${headers.host}`,
      isLocal: isLocal(request),
      address: request.socket.remoteAddress,
    });
  let answer = await forward(path);
  const isPage = answer.status === 404 && (method === 'GET' || method === 'HEAD') && !path.startsWith('/1.1/');
  // frames in the client show other web pages, and must never load the client itself
  const isFramed = headers['sec-fetch-dest'] === 'iframe';
  if (isPage && isFramed) answer = await forward('/missing');
  else if (isPage && clientUrl && !clientDir) {
    out.writeHead(302, {Location: clientUrl + path}).end();
    return;
  }
  const page = isPage && clientDir && !isFramed ? clientFile(clientDir, path.split('?')[0]) : undefined;
  // an uploaded page must not run scripts with the client's origin
  if (!page && !answer.allowsScripts) out.setHeader('Content-Security-Policy', 'sandbox');
  else if (page && NAMED_BY_CONTENT.test(path)) out.setHeader('Cache-Control', 'max-age=31536000, immutable');
  send(page ?? answer, headers.range, out);
}

/** Names with a hash of the content: such files can be cached forever. */
const NAMED_BY_CONTENT = /[.-][0-9a-f]{32}[.@]/;

const MB = 1024 * 1024;
const MAX_BYTES = {form: 100 * MB, text: 5 * MB};

/** Returns undefined for a body that is too large, which is read to its end, but not stored. */
async function bodyOf(request: IncomingMessage): Promise<string | UploadForm | undefined> {
  const type = request.headers['content-type'] ?? '';
  const isForm = type.startsWith('multipart/form-data');
  const most = isForm ? MAX_BYTES.form : MAX_BYTES.text;
  const chunks: Buffer[] = [];
  let size = 0;
  for await (const chunk of request) {
    size += chunk.length;
    if (size <= most) chunks.push(chunk);
  }
  if (size > most) return undefined;
  const body = Buffer.concat(chunks);
  return isForm ? readForm(body, type) : body.toString();
}

function send({status, type, body}: BackendResponse, range: string | undefined, out: ServerResponse) {
  const data = Buffer.from(body as Uint8Array);
  out.setHeader('Content-Type', type);
  out.setHeader('X-Content-Type-Options', 'nosniff');
  out.setHeader('Accept-Ranges', 'bytes');
  // media players on phones request byte ranges, and play nothing without them
  const [, first, last] = /^bytes=(\d+)-(\d*)$/.exec(range ?? '') ?? [];
  if (status !== 200 || first === undefined || Number(first) >= data.length) {
    out.writeHead(status, {'Content-Length': data.length}).end(data);
    return;
  }
  const end = Math.min(last ? Number(last) : data.length, data.length - 1);
  const piece = data.subarray(Number(first), end + 1);
  out.setHeader('Content-Range', `bytes ${first}-${end}/${data.length}`);
  out.writeHead(206, {'Content-Length': piece.length}).end(piece);
}

const LOOPBACK = /^(localhost|127(\.\d+){3}|\[?::1\]?|::ffff:127(\.\d+){3})$/;

/** Whether a program on this machine has sent the request, and not a web page from elsewhere. */
function isLocal({socket, headers}: IncomingMessage): boolean {
  const hosts = [`http://${headers.host}`, headers.origin].filter(address => address !== undefined);
  return LOOPBACK.test(socket.remoteAddress ?? '') && hosts.every(address => LOOPBACK.test(hostOf(address)));
}

/**
 * Whether the browser only shows the response, such as a picture, and doesn't let the page read it. Firefox sends the
 * origin "null" with such requests from the client's own frames.
 */
const isOnlyShown = ({method, headers}: IncomingMessage) => method === 'GET' && headers['sec-fetch-mode'] === 'no-cors';

/** Whether the page's host is this machine, or the host under which the page calls the backend. */
function isKnownSite({origin = '', host}: IncomingHttpHeaders): boolean {
  const site = hostOf(origin);
  return LOOPBACK.test(site) || (site !== '' && site === hostOf(`http://${host}`));
}

const hostOf = (address: string) => (URL.canParse(address) ? new URL(address).hostname : '');
