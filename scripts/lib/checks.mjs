import {cpSync, existsSync, mkdtempSync, readFileSync, rmSync, symlinkSync} from 'node:fs';
import {tmpdir} from 'node:os';
import {join} from 'node:path';
import {offline, root, runToEnd} from './processes.mjs';

/** A command that either succeeds or doesn't. */
const one = async (command, args, options) => {
  const {code, output} = await runToEnd(command, args, options);
  return {passed: code ? 0 : 1, failed: code ? 1 : 0, output};
};

async function unit() {
  const file = join(root, '.local/unit.json');
  rmSync(file, {force: true});
  const {output} = await runToEnd('npx', ['jest', '--json', `--outputFile=${file}`, '--maxWorkers=90%']);
  if (!existsSync(file)) return {passed: 0, failed: 1, output};
  const {numPassedTests, numFailedTests, numRuntimeErrorTestSuites} = JSON.parse(readFileSync(file, 'utf8'));
  return {passed: numPassedTests, failed: numFailedTests + numRuntimeErrorTestSuites, output};
}

/** What this run has built, once. */
let built;

/** The browser's bundle is the one that the flows open; it finds the backend where it came from. */
function bundles(platform = 'all') {
  built = one('node', ['scripts/build.mjs', platform, 'dist/app'], {
    env: {...process.env, EXPO_PUBLIC_SERVER_URL: '', EXPO_PUBLIC_GALLERY: '1'},
  });
  return built;
}

/** Expo tells so of settings that do nothing, and succeeds all the same. */
const WARNING = '» ';

/** Whether the native projects can be generated; on a copy, since that writes into the folder. */
async function native() {
  const copy = mkdtempSync(join(tmpdir(), 'wexa-native-'));
  const needed = ['package.json', 'app.config.ts', 'scripts/lib/version.js', 'index.ts', 'tsconfig.json'];
  for (const name of [...needed, 'babel.config.js', 'app']) {
    cpSync(join(root, name), join(copy, name), {recursive: true});
  }
  symlinkSync(join(root, 'node_modules'), join(copy, 'node_modules'));
  const result = await one('npx', ['expo', 'prebuild', '--no-install'], {
    cwd: copy,
    env: {...process.env, ...offline, CI: '1'},
  });
  rmSync(copy, {recursive: true, force: true});
  return result.passed && result.output.includes(WARNING) ? {...result, passed: 0, failed: 1} : result;
}

async function flows() {
  const client = await (built ?? bundles('web'));
  if (client.failed) return client;
  const {code, output} = await runToEnd('node', ['--import', 'tsx', 'e2e/run.ts']);
  const [, passed, failed] = /(\d+) passed, (\d+) failed\s*$/.exec(output) ?? [0, 0, 1];
  return {passed: Number(passed), failed: Number(failed) || (code ? 1 : 0), output};
}

/** The style, once the rules about imports are those of their table. */
async function lint() {
  const rooms = await one('node', ['scripts/rooms.mjs', '--check']);
  return rooms.failed ? rooms : one('npx', ['biome', 'check', '--error-on-warnings', '.']);
}

export const checks = {
  types: () => one('npx', ['tsc', '--noEmit']),
  lint,
  unit,
  bundles,
  native,
  flows,
};
