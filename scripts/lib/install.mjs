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

/**
 * Interrupted, npm goes on unseen, and in the end removes what another start has installed meanwhile: it ends at once.
 */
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

/**
 * Whether `npm ci` or `npm install`, run by hand, has installed all packages: npm writes its own list only at the end.
 */
function isComplete() {
  const list = join(root, 'node_modules/.package-lock.json');
  if (!existsSync(list)) return false;
  const [installed, wanted] = [list, join(root, 'package-lock.json')].map(
    file => JSON.parse(readFileSync(file, 'utf8')).packages,
  );
  // the entry without a path is the project itself; npm skips optional packages made for other systems
  return Object.entries(wanted).every(
    ([path, {integrity, optional}]) => !path || (installed[path] ? installed[path].integrity === integrity : optional),
  );
}

/** Installs the packages when there are none, or when the list of them has changed since. */
export async function ensurePackages() {
  if (process.platform === 'win32') sayAndLeave('On Windows this runs in WSL: wsl --install');
  const mark = join(root, 'node_modules/.installed-from');
  const wanted = createHash('sha256')
    .update(readFileSync(join(root, 'package-lock.json')))
    .digest('hex');
  const installedFrom = () => existsSync(mark) && readFileSync(mark, 'utf8');
  if (installedFrom() === wanted || (!existsSync(mark) && isComplete())) return;
  const endTurn = await takeTurn();
  const installed = installedFrom();
  if (installed === wanted) return endTurn();
  console.log('Installing packages…');
  // npm can't go on from an interrupted installation: `npm ci` begins afresh
  const command = installed ? 'install' : 'ci';
  if (existsSync(mark)) writeFileSync(mark, '');
  if (!(await npm(command, '--no-audit', '--no-fund', '--loglevel=error'))) {
    sayAndLeave(`The packages could not be installed: npm ${command} failed.`);
  }
  writeFileSync(mark, wanted);
  endTurn();
}

/** The browser without windows, which takes two thirds of the work. */
const SHELL = 'chromium-headless-shell';

/** Opens the first Chromium that runs here. */
export async function openBrowser(options) {
  const {chromium} = await import('playwright-core');
  const {CHROMIUM} = process.env;
  const installed = name => (find(name) ? [{executablePath: find(name)}] : []);
  // the empty one is that which the flows' library has brought
  const choices = CHROMIUM
    ? [{executablePath: CHROMIUM}]
    : [...installed(SHELL), {}, ...installed('chromium'), ...installed('chromium-browser'), {channel: 'chrome'}];
  let reason;
  for (const choice of choices) {
    try {
      return await chromium.launch({...options, ...choice});
    } catch (error) {
      reason ??= error;
    }
  }
  throw reason;
}

/** Runs in a page: without a font for them all Chinese signs are the same box. */
const SHOWS_CHINESE = `(() => {
  const [one, other] = Array.from('言语', sign => {
    const canvas = document.createElement('canvas');
    canvas.getContext('2d').fillText(sign, 9, 9);
    return canvas.toDataURL();
  });
  return one !== other;
})()`;

async function hasBrowser() {
  const {CHROMIUM} = process.env;
  const browser = await openBrowser().catch(() => {
    if (CHROMIUM) sayAndLeave(`CHROMIUM names no browser that opens: ${CHROMIUM}`);
  });
  const page = await browser?.newPage();
  const isFit = await page?.evaluate(SHOWS_CHINESE);
  await browser?.close();
  return isFit;
}

/** The flows need a Chromium and a font that shows Chinese. */
export async function ensureBrowser() {
  if (await hasBrowser()) return;
  console.log('Installing a browser and a Chinese font…');
  // the flows' library tries five times to download one
  const env = {PLAYWRIGHT_DOWNLOAD_CONNECTION_TIMEOUT: '10000', ...process.env, DEBIAN_FRONTEND: 'noninteractive'};
  const install = (command, ...args) => run(command, args, {stdio: 'ignore', env});
  const isRoot = process.getuid() === 0;
  if (isRoot && find('apt-get')) {
    install('apt-get', 'update');
    install('apt-get', 'install', '-y', '--no-install-recommends', SHELL, 'fonts-wqy-microhei');
    if (await hasBrowser()) return;
  }
  // it has one for every system, and brings what Ubuntu lacks for it
  if (install('npx', 'playwright-core', 'install', SHELL) && isRoot) {
    install('npx', 'playwright-core', 'install-deps', SHELL);
  }
  if (await hasBrowser()) return;
  sayAndLeave(
    `The browser flows need Chromium or Chrome (CHROMIUM may say where) and a font that shows Chinese: npx playwright-core install --with-deps ${SHELL}\nAll other checks: npm test -- types lint unit bundles native`,
  );
}
