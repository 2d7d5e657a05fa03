import {spawnSync} from 'node:child_process';
import {createHash} from 'node:crypto';
import {existsSync, mkdirSync, readFileSync, rmSync, writeFileSync} from 'node:fs';
import {dirname, join} from 'node:path';
import {setTimeout as pause} from 'node:timers/promises';
import {endAll, onInterrupt, root, start} from './processes.mjs';

const run = (command, args, options = {}) =>
  spawnSync(command, args, {cwd: root, stdio: 'inherit', ...options}).status === 0;
const has = command => spawnSync('sh', ['-c', `command -v ${command}`]).status === 0;
const sayAndLeave = sentence => {
  console.error(sentence);
  process.exit(1);
};

/** Interrupted, npm goes on unseen, and in the end removes what another start has installed meanwhile: it ends at once. */
async function npm(...args) {
  const forget = onInterrupt(() => {
    endAll('SIGKILL');
    process.exit(1);
  });
  const code = await new Promise(resolve => start('npm', args).on('error', resolve).on('exit', resolve));
  forget();
  return code === 0;
}

const isRunning = pid => {
  try {
    return process.kill(pid, 0);
  } catch ({code}) {
    return code === 'EPERM';
  }
};

/** Two that install at once would spoil each other's work: the second waits, unless the first has died over it. */
async function takeTurn() {
  const turn = join(root, '.local/installing');
  mkdirSync(dirname(turn), {recursive: true});
  for (let isTold = false; ; await pause(200)) {
    try {
      writeFileSync(turn, String(process.pid), {flag: 'wx'});
      return () => rmSync(turn, {force: true});
    } catch (error) {
      if (error.code !== 'EEXIST') throw error;
    }
    const other = existsSync(turn) && Number(readFileSync(turn, 'utf8'));
    if (other && !isRunning(other)) rmSync(turn, {force: true});
    else if (other && !isTold) console.log(`Process ${other} is installing the packages. Waiting for it…`);
    isTold ||= Boolean(other);
  }
}

/** Installs the packages when there are none, or when the list of them has changed since. */
export async function ensurePackages() {
  const mark = join(root, 'node_modules/.installed-from');
  const wanted = createHash('sha256')
    .update(readFileSync(join(root, 'package-lock.json')))
    .digest('hex');
  const installedFrom = () => existsSync(mark) && readFileSync(mark, 'utf8');
  if (installedFrom() === wanted) return;
  const endTurn = await takeTurn();
  const installed = installedFrom();
  if (installed === wanted) return endTurn();
  console.log('Installing packages…');
  // npm can't go on from an installation that was interrupted: without a mark it begins afresh
  const command = installed ? 'install' : 'ci';
  rmSync(mark, {force: true});
  if (!(await npm(command, '--no-audit', '--no-fund', '--loglevel=error'))) {
    sayAndLeave(`The packages could not be installed: npm ${command} failed.`);
  }
  writeFileSync(mark, wanted);
  endTurn();
}

const hasChineseFont = () => spawnSync('fc-list', [':lang=zh']).stdout?.toString().trim();

/** The browser without windows, which takes two thirds of the work. */
const SHELL = 'chromium-headless-shell';

/** The flows need a Chromium and a font that shows Chinese. */
export function ensureBrowser() {
  const hasShell = process.env.CHROMIUM || has(SHELL);
  const missing = [!hasShell && SHELL, !hasChineseFont() && 'fonts-wqy-microhei'].filter(Boolean);
  if (!missing.length) return;
  const mayInstall = process.getuid?.() === 0 && has('apt-get');
  if (!mayInstall) {
    if (findChromium() && hasChineseFont()) return;
    sayAndLeave(
      `The browser flows need ${missing.join(' and ')}. Install them (Debian: sudo apt-get install ${missing.join(' ')}), or name a browser in CHROMIUM.`,
    );
  }
  console.log(`Installing ${missing.join(', ')}…`);
  const quiet = {stdio: 'ignore', env: {...process.env, DEBIAN_FRONTEND: 'noninteractive'}};
  run('apt-get', ['update'], quiet);
  if (!run('apt-get', ['install', '-y', '--no-install-recommends', 'fontconfig', ...missing], quiet)) {
    sayAndLeave(`apt-get could not install ${missing.join(' and ')}.`);
  }
}

export function findChromium() {
  if (process.env.CHROMIUM) return process.env.CHROMIUM;
  for (const name of [SHELL, 'chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable']) {
    const found = spawnSync('sh', ['-c', `command -v ${name}`])
      .stdout.toString()
      .trim();
    if (found) return found;
  }
  return undefined;
}
