import {spawnSync} from 'node:child_process';
import {createHash} from 'node:crypto';
import {existsSync, mkdirSync, readFileSync, rmSync, writeFileSync} from 'node:fs';
import {dirname, join} from 'node:path';
import {setTimeout as pause} from 'node:timers/promises';
import {endAll, onInterrupt, root, start} from './processes.mjs';

const run = (command, args, options = {}) =>
  spawnSync(command, args, {cwd: root, stdio: 'inherit', ...options}).status === 0;
/** Where a program lies, if it is there. */
const find = program => spawnSync('sh', ['-c', 'command -v "$0"', program]).stdout.toString().trim();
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
  if (process.platform === 'win32') sayAndLeave('On Windows this runs in WSL: wsl --install');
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

/** Every Mac has one, and nothing that lists them. */
const hasChineseFont = () =>
  process.platform === 'darwin' || spawnSync('fc-list', [':lang=zh']).stdout?.toString().trim();

/** The browser without windows, which takes two thirds of the work. */
const SHELL = 'chromium-headless-shell';
const ON_MACS = '/Applications/Google Chrome.app/Contents/MacOS/Google Chrome';

/** The flows need a Chromium and a font that shows Chinese. */
export async function ensureBrowser() {
  const hasShell = process.env.CHROMIUM || find(SHELL);
  const missing = [!hasShell && SHELL, !hasChineseFont() && 'fonts-wqy-microhei'].filter(Boolean);
  const hasApt = find('apt-get');
  if (missing.length && hasApt && process.getuid() === 0) {
    console.log(`Installing ${missing.join(', ')}…`);
    const quiet = {stdio: 'ignore', env: {...process.env, DEBIAN_FRONTEND: 'noninteractive'}};
    run('apt-get', ['update'], quiet);
    run('apt-get', ['install', '-y', '--no-install-recommends', 'fontconfig', ...missing], quiet);
  }
  const isReady = async () => hasChineseFont() && (await opens());
  if (await isReady()) return;
  // the flows' library brings a browser for every system, and asks sudo for what else Ubuntu and Debian lack
  const bring = what => run('npx', ['playwright-core', what, SHELL]);
  if (!(await opens())) bring('install');
  if (hasApt && !(await isReady())) bring('install-deps');
  if (await isReady()) return;
  sayAndLeave(
    'The browser flows need Chrome or Chromium and a font that shows Chinese, as Noto Sans CJK. Install them, or name a browser in CHROMIUM. Without them: npm test -- types lint unit bundles native',
  );
}

async function opens() {
  const {chromium} = await import('playwright-core');
  const browser = await chromium.launch({executablePath: findChromium()}).catch(() => undefined);
  await browser?.close();
  return Boolean(browser);
}

/** Where there is none the flows' library takes the one that it brought. */
export function findChromium() {
  const names = [SHELL, 'chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable', ON_MACS];
  return process.env.CHROMIUM || names.map(find).find(Boolean);
}
