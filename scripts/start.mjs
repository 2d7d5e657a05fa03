// Starts the local backend and the client in the browser; Ctrl-C ends both.
//   npm start                  http://localhost:8081, backend on 8700
//   npm start -- --phone       also reachable from the network, for Expo Go on a phone
//   PORT=9000 BACKEND_PORT=9001 npm start
import {networkInterfaces} from 'node:os';
import {join} from 'node:path';
import {ensurePackages} from './lib/install.mjs';
import {endAll, isPortFree, offlineEnv, onInterrupt, root, start} from './lib/processes.mjs';

const forPhone = process.argv.includes('--phone');
const port = Number(process.env.PORT || 8081);
const backendPort = Number(process.env.BACKEND_PORT || 8700);
if (![port, backendPort].every(number => Number.isInteger(number) && number > 0 && number < 65_536)) {
  console.error('PORT and BACKEND_PORT must be numbers from 1 to 65535.');
  process.exit(1);
}

await ensurePackages();

async function freeFrom(wanted, other) {
  let found = wanted;
  while (found === other || !(await isPortFree(found))) found++;
  return found;
}

const freePort = await freeFrom(port, backendPort);
const freeBackendPort = await freeFrom(backendPort, freePort);
if (freePort !== port || freeBackendPort !== backendPort) {
  console.error(
    `Ports ${port} and ${backendPort} aren't both free. To start on free ports: PORT=${freePort} BACKEND_PORT=${freeBackendPort} npm start${forPhone ? ' -- --phone' : ''}`,
  );
  process.exit(1);
}

const networkAddress = () =>
  Object.values(networkInterfaces())
    .flat()
    .find(({family, internal}) => family === 'IPv4' && !internal)?.address;

const host = forPhone ? networkAddress() : 'localhost';
if (!host) {
  console.error('This machine has no network address that a phone could reach.');
  process.exit(1);
}
const serverURL = process.env.EXPO_PUBLIC_SERVER_URL ?? `http://${host}:${backendPort}`;

let ending = false;
function end(code) {
  if (ending) return;
  ending = true;
  endAll();
  setTimeout(() => process.exit(code), 500);
}
onInterrupt(() => end(0));

const backend = start('node', ['--import', 'tsx', 'backend/server.ts'], {
  env: {
    ...process.env,
    BACKEND_PORT: String(backendPort),
    BACKEND_HOST: forPhone ? '0.0.0.0' : 'localhost',
    BACKEND_URL: serverURL,
    // each port has its own file, because two backends at once would overwrite each other's data
    BACKEND_FILE: join(root, `.local/backend${backendPort === 8700 ? '' : `-${backendPort}`}.json`),
    ...(!forPhone && {CLIENT_URL: `http://localhost:${port}`}),
  },
});
const client = start(
  'npx',
  ['expo', 'start', '--port', String(port), ...(forPhone ? ['--lan'] : ['--web', '--localhost'])],
  {
    env: {
      ...process.env,
      ...offlineEnv,
      BROWSER: process.env.BROWSER ?? 'none',
      EXPO_PUBLIC_SERVER_URL: serverURL,
      EXPO_PUBLIC_GALLERY: '1',
      // the backend gives this password to users who registered with an account of another application, and the client
      // shows it to them
      EXPO_PUBLIC_DEFAULT_PASSWORD:
        process.env.EXPO_PUBLIC_DEFAULT_PASSWORD ?? process.env.BACKEND_DEFAULT_PASSWORD ?? '',
    },
    // without input, because Expo would handle Ctrl-C as one of its own keys; it still prints the QR code for phones
    stdio: ['ignore', 'inherit', 'inherit'],
  },
);
backend.on('exit', code => end(code ?? 1));
client.on('exit', code => end(code ?? 1));
console.log(`The client starts on http://localhost:${port} and uses the backend on ${serverURL}`);
