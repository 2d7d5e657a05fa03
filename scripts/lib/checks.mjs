import {cpSync, existsSync, mkdtempSync, readFileSync, rmSync, symlinkSync} from 'node:fs';
import {tmpdir} from 'node:os';
import {join} from 'node:path';
import {offlineEnv, root, runToEnd} from './processes.mjs';

/** Runs a command as a single check. */
const runAsOneCheck = async (command, args, options) => {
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

/** The promise of the client's build, which `flows` reuses. */
let clientBuild;

/** Builds the client. Without a server URL, the client calls the server that it was loaded from, as `flows` need it. */
function bundles(platform = 'all') {
  clientBuild = runAsOneCheck('node', ['scripts/build.mjs', platform, 'dist/app'], {
    env: {...process.env, EXPO_PUBLIC_SERVER_URL: '', EXPO_PUBLIC_GALLERY: '1'},
  });
  return clientBuild;
}

/** Expo prints this sign before a warning, for instance about a setting without effect, but still exits with code 0. */
const WARNING = '» ';

/** Generates the native projects in a copy of the repository, because Expo writes into the folder. */
async function native() {
  const copy = mkdtempSync(join(tmpdir(), 'wexa-native-'));
  const needed = ['package.json', 'app.config.ts', 'scripts/lib/version.js', 'index.ts', 'tsconfig.json'];
  for (const name of [...needed, 'babel.config.js', 'app']) {
    cpSync(join(root, name), join(copy, name), {recursive: true});
  }
  symlinkSync(join(root, 'node_modules'), join(copy, 'node_modules'));
  const result = await runAsOneCheck('npx', ['expo', 'prebuild', '--no-install'], {
    cwd: copy,
    env: {...process.env, ...offlineEnv, CI: '1'},
  });
  rmSync(copy, {recursive: true, force: true});
  return result.passed && result.output.includes(WARNING) ? {...result, passed: 0, failed: 1} : result;
}

async function flows() {
  const client = await (clientBuild ?? bundles('web'));
  if (client.failed) return client;
  const {code, output} = await runToEnd('node', ['--import', 'tsx', 'e2e/run.ts']);
  const [, passed, failed] = /(\d+) passed, (\d+) failed\s*$/.exec(output) ?? [0, 0, 1];
  return {passed: Number(passed), failed: Number(failed) || (code ? 1 : 0), output};
}

/** Checks that `importRules.json` is up to date, then runs Biome. */
async function lint() {
  const importRules = await runAsOneCheck('node', ['scripts/importRules.mjs', '--check']);
  return importRules.failed ? importRules : runAsOneCheck('npx', ['biome', 'check', '--error-on-warnings', '.']);
}

export const checks = {
  types: () => runAsOneCheck('npx', ['tsc', '--noEmit']),
  lint,
  unit,
  bundles,
  native,
  flows,
};
