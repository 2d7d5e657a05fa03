/** @jest-environment node */
import {spawnSync} from 'node:child_process';
import {chmodSync, cpSync, mkdtempSync, readFileSync, rmSync, writeFileSync} from 'node:fs';
import {tmpdir} from 'node:os';
import {join} from 'node:path';

const clone = mkdtempSync(join(tmpdir(), 'wexa-'));
afterAll(() => rmSync(clone, {recursive: true, force: true}));

/** Replaces `node`: it only records its arguments, so no client is built and no flow runs. */
const NODE = `#!/bin/sh
echo "$*" >> asked
case "$*" in *build*) exit $FAILS;; esac
echo 2 passed, 0 failed`;

const CHECK = `import('./scripts/lib/checks.mjs').then(async ({checks}) => {
  for (const name of process.argv.slice(1)) console.log((await checks[name]()).failed);
})`;

test('the flows run in a client that was built once, and do not run if the build failed', () => {
  cpSync(__dirname, join(clone, 'scripts/lib'), {recursive: true});
  writeFileSync(join(clone, 'node'), NODE);
  chmodSync(join(clone, 'node'), 0o755);
  const check = (FAILS: string, ...names: string[]) => {
    rmSync(join(clone, 'asked'), {force: true});
    const env = {...process.env, PATH: `${clone}:${process.env.PATH}`, FAILS};
    const {stdout} = spawnSync(process.execPath, ['-e', CHECK, ...names], {cwd: clone, env});
    return [...readFileSync(join(clone, 'asked'), 'utf8').trim().split('\n'), String(stdout).trim()];
  };
  const play = '--import tsx e2e/run.ts';
  expect(check('0', 'flows')).toEqual(['scripts/build.mjs web dist/app', play, '0']);
  expect(check('0', 'bundles', 'flows')).toEqual(['scripts/build.mjs all dist/app', play, '0\n0']);
  expect(check('1', 'flows')).toEqual(['scripts/build.mjs web dist/app', '1']);
});
