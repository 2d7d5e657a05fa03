import {spawn} from 'node:child_process';
import {createServer} from 'node:net';
import {dirname, join} from 'node:path';
import {fileURLToPath} from 'node:url';

export const root = join(dirname(fileURLToPath(import.meta.url)), '../..');

/** Nothing of ours asks the network while it builds or starts. */
export const offline = {EXPO_OFFLINE: '1', EXPO_NO_TELEMETRY: '1'};

const running = new Set();

/** Starts a program in a process group of its own, so that what it starts itself ends with it. */
export function start(command, args, options = {}) {
  const child = spawn(command, args, {cwd: root, stdio: 'inherit', detached: true, ...options});
  running.add(child);
  child.on('exit', () => running.delete(child));
  return child;
}

/** At Ctrl-C or when the terminal window closes, which don't reach what runs in a group of its own: by itself all ends. Answers how to stop listening. */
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
      // it has ended already
    }
  }
}

/** Runs a program to its end; answers its exit code and what it printed. */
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

/** A Mac lets one program listen on this machine's own address and another one on all of them. */
export async function isFree(port) {
  for (const host of [undefined, '0.0.0.0', 'localhost']) if (!(await canListen(port, host))) return false;
  return true;
}
