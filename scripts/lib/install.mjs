import {spawnSync} from 'node:child_process';
import {createHash} from 'node:crypto';
import {existsSync, mkdirSync, readFileSync, rmSync, writeFileSync} from 'node:fs';
import {dirname, join} from 'node:path';
import {setTimeout as pause} from 'node:timers/promises';
import {endAll, onInterrupt, root, start} from './processes.mjs';

const run = (command, args, options = {}) =>
  spawnSync(command, args, {cwd: root, stdio: 'inherit', ...options}).status === 0;
/** Returns the program's path, or an empty text if it isn't installed. */
const findProgram = program => spawnSync('sh', ['-c', 'command -v "$0"', program]).stdout.toString().trim();
const failWith = sentence => {
  console.error(sentence);
  process.exit(1);
};

/**
 * Runs npm. Ctrl-C ends it with `SIGKILL`: after other signals npm goes on in the background to undo its installation,
 * and would remove packages that another start has installed in the meantime.
 */
async function npm(...args) {
  const stopListening = onInterrupt(() => {
    endAll('SIGKILL');
    process.exit(1);
  });
  const code = await new Promise(resolve => start('npm', args).on('error', resolve).on('exit', resolve));
  stopListening();
  return code === 0;
}

const isRunning = pid => {
  try {
    return process.kill(pid, 0);
  } catch ({code}) {
    return code === 'EPERM';
  }
};

/**
 * Waits until no other process installs packages here, then creates a lock file. Returns a function that removes it.
 */
async function lockInstallation() {
  const lockFile = join(root, '.local/installing');
  mkdirSync(dirname(lockFile), {recursive: true});
  for (let isReported = false; ; await pause(200)) {
    try {
      writeFileSync(lockFile, String(process.pid), {flag: 'wx'});
      const unlock = () => {
        process.off('exit', unlock);
        rmSync(lockFile, {force: true});
      };
      // if the lock file stayed, and another program got this process's id, later starts would wait for that program
      process.on('exit', unlock);
      return unlock;
    } catch (error) {
      if (error.code !== 'EEXIST') throw error;
    }
    const other = existsSync(lockFile) && Number(readFileSync(lockFile, 'utf8'));
    if (other && !isRunning(other)) rmSync(lockFile, {force: true});
    else if (other && !isReported) console.log(`Process ${other} is installing the packages. Waiting for it…`);
    isReported ||= Boolean(other);
  }
}

/**
 * Whether `npm ci` or `npm install`, run by hand, has installed all packages of `package-lock.json`. npm writes the
 * list of installed packages only at the end.
 */
function isComplete() {
  const list = join(root, 'node_modules/.package-lock.json');
  if (!existsSync(list)) return false;
  const [installed, wanted] = [list, join(root, 'package-lock.json')].map(
    file => JSON.parse(readFileSync(file, 'utf8')).packages,
  );
  // the entry without a path is the project itself; npm skips optional packages for other operating systems
  return Object.entries(wanted).every(
    ([path, {integrity, optional}]) => !path || (installed[path] ? installed[path].integrity === integrity : optional),
  );
}

/** Installs the packages, unless those in `node_modules` already match `package-lock.json`. */
export async function ensurePackages() {
  if (process.platform === 'win32') failWith('Windows is supported only through WSL. To install it: wsl --install');
  // the hash of the `package-lock.json` whose packages are installed; empty after an interrupted installation
  const markFile = join(root, 'node_modules/.installed-from');
  const wanted = createHash('sha256')
    .update(readFileSync(join(root, 'package-lock.json')))
    .digest('hex');
  const installedFrom = () => existsSync(markFile) && readFileSync(markFile, 'utf8');
  if (installedFrom() === wanted || (!existsSync(markFile) && isComplete())) return;
  const unlock = await lockInstallation();
  const installed = installedFrom();
  if (installed === wanted) return unlock();
  console.log('Installing packages…');
  // `npm install` can't continue an interrupted installation, so `npm ci` starts again from nothing
  const command = installed ? 'install' : 'ci';
  if (existsSync(markFile)) writeFileSync(markFile, '');
  if (!(await npm(command, '--no-audit', '--no-fund', '--loglevel=error'))) {
    failWith(`The packages could not be installed: npm ${command} failed, see above.`);
  }
  writeFileSync(markFile, wanted);
  unlock();
}

/** A Chromium that can't open windows, and is faster than the complete browser. */
const HEADLESS_CHROMIUM = 'chromium-headless-shell';

/** Starts the browser at the path `CHROMIUM`, or else the first installed Chromium or Chrome that works. */
export async function openBrowser(options) {
  const {chromium} = await import('playwright-core');
  const {CHROMIUM} = process.env;
  const installed = name => (findProgram(name) ? [{executablePath: findProgram(name)}] : []);
  // `{}` is the Chromium that `playwright-core` has downloaded
  const choices = CHROMIUM
    ? [{executablePath: CHROMIUM}]
    : [
        ...installed(HEADLESS_CHROMIUM),
        {},
        ...installed('chromium'),
        ...installed('chromium-browser'),
        {channel: 'chrome'},
      ];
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

/** Runs in a page. Without a Chinese font, the browser draws the same box for every Chinese character. */
const SHOWS_CHINESE = `(() => {
  const [one, other] = Array.from('言语', sign => {
    const canvas = document.createElement('canvas');
    canvas.getContext('2d').fillText(sign, 9, 9);
    return canvas.toDataURL();
  });
  return one !== other;
})()`;

async function hasBrowserWithChinese() {
  const {CHROMIUM} = process.env;
  const browser = await openBrowser().catch(() => {
    if (CHROMIUM)
      failWith(`The environment variable CHROMIUM must be the path of a browser that starts, but is ${CHROMIUM}`);
  });
  const page = await browser?.newPage();
  const showsChinese = await page?.evaluate(SHOWS_CHINESE);
  await browser?.close();
  return showsChinese;
}

/** Installs Chromium and a Chinese font if they are missing: the flows and the benchmarks need both. */
export async function ensureBrowser() {
  if (await hasBrowserWithChinese()) return;
  console.log('Installing a browser and a Chinese font…');
  // `playwright-core` tries a download five times, and by default waits 30 seconds each time if the network is down
  const env = {PLAYWRIGHT_DOWNLOAD_CONNECTION_TIMEOUT: '10000', ...process.env, DEBIAN_FRONTEND: 'noninteractive'};
  const install = (command, ...args) => run(command, args, {stdio: 'ignore', env});
  const isRoot = process.getuid() === 0;
  if (isRoot && findProgram('apt-get')) {
    install('apt-get', 'update');
    install('apt-get', 'install', '-y', '--no-install-recommends', HEADLESS_CHROMIUM, 'fonts-wqy-microhei');
    if (await hasBrowserWithChinese()) return;
  }
  // `playwright-core` has a Chromium for every system; `install-deps` adds the system libraries that it needs on Linux
  if (install('npx', 'playwright-core', 'install', HEADLESS_CHROMIUM) && isRoot) {
    install('npx', 'playwright-core', 'install-deps', HEADLESS_CHROMIUM);
  }
  if (await hasBrowserWithChinese()) return;
  failWith(
    `A browser with a Chinese font is missing, and could not be installed. To install it yourself: npx playwright-core install --with-deps ${HEADLESS_CHROMIUM}\nTo use an installed Chromium or Chrome, set the environment variable CHROMIUM to its path.\nTo run the checks that need no browser: npm test -- types lint unit bundles native`,
  );
}
