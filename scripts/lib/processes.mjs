import {spawn} from 'node:child_process';
import {createServer} from 'node:net';
import {dirname, join} from 'node:path';
import {fileURLToPath} from 'node:url';

export const root = join(dirname(fileURLToPath(import.meta.url)), '../..');

/** Keeps Expo from using the network while it builds or starts. */
export const offlineEnv = {EXPO_OFFLINE: '1', EXPO_NO_TELEMETRY: '1'};

const running = new Set();

/** Starts a program in its own process group, so that `endAll` also ends the programs that it starts. */
export function start(command, args, options = {}) {
  const child = spawn(command, args, {cwd: root, stdio: 'inherit', detached: true, ...options});
  running.add(child);
  child.on('exit', () => running.delete(child));
  return child;
}

/**
 * Calls `listener` when the user presses Ctrl-C or closes the terminal. Programs started by `start` don't receive these
 * signals, so `listener` has to end them, as the default does. Returns a function that removes the listener.
 */
export function onInterrupt(listener = endNow) {
  const signals = ['SIGINT', 'SIGTERM', 'SIGHUP'];
  for (const signal of signals) process.on(signal, listener);
  return () => {
    for (const signal of signals) process.off(signal, listener);
  };
}

function endNow() {
  endAll();
  process.exit(1);
}

export function endAll(signal = 'SIGTERM') {
  for (const child of running) {
    try {
      process.kill(-child.pid, signal);
    } catch {
      // the process has ended already
    }
  }
}

/** Runs a program to its end. Returns its exit code and output. */
export function runToEnd(command, args, options = {}) {
  return new Promise(resolve => {
    const child = start(command, args, {stdio: ['ignore', 'pipe', 'pipe'], ...options});
    let output = '';
    const take = data => {
      output += data;
    };
    child.stdout.on('data', take);
    child.stderr.on('data', take);
    child.on('error', error => resolve({code: 1, output: String(error)}));
    child.on('close', code => resolve({code: code ?? 1, output}));
  });
}

const canListen = (port, host) =>
  new Promise(resolve => {
    const probe = createServer()
      .once('error', () => resolve(false))
      .once('listening', () => probe.close(() => resolve(true)))
      .listen(port, host);
  });

/**
 * Tries several addresses, because macOS lets two programs use the same port, one on `localhost` and one on all
 * addresses.
 */
export async function isPortFree(port) {
  for (const host of [undefined, '0.0.0.0', 'localhost']) if (!(await canListen(port, host))) return false;
  return true;
}
