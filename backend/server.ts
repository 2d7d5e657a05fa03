import {startServer} from './httpServer';
import type {SeedName} from './seeds';

// the users are in China, wherever this machine is
process.env.TZ = 'Asia/Shanghai';

const {BACKEND_PORT, BACKEND_HOST, BACKEND_URL, BACKEND_FILE, BACKEND_SITUATION, CLIENT_DIR, CLIENT_URL} = process.env;
const port = Number(BACKEND_PORT || 8700);

startServer({
  port,
  host: BACKEND_HOST || undefined,
  url: BACKEND_URL || undefined,
  file: BACKEND_FILE || undefined,
  seed: (BACKEND_SITUATION || undefined) as SeedName | undefined,
  clientDir: CLIENT_DIR || undefined,
  clientUrl: CLIENT_URL || undefined,
}).then(
  server => {
    console.log(`Backend on ${server.url}`);
    for (const signal of ['SIGINT', 'SIGTERM', 'SIGHUP'] as const) {
      process.once(signal, () => server.close().then(() => process.exit(0)));
    }
  },
  error => {
    const isTaken = error.code === 'EADDRINUSE';
    console.error(isTaken ? `Port ${port} is taken. Choose another with BACKEND_PORT=${port + 1}.` : error.message);
    process.exit(1);
  },
);
