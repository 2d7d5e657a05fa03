// Runs all checks, or only those that are named: npm test -- types lint unit flows
import {mkdirSync, rmSync} from 'node:fs';
import {join} from 'node:path';
import {checks} from './lib/checks.mjs';
import {ensureBrowser, ensurePackages} from './lib/install.mjs';
import {onInterrupt, root} from './lib/processes.mjs';

const chosen = process.argv.slice(2);
const unknown = chosen.filter(name => !(name in checks));
if (unknown.length) {
  console.error(`Unknown checks: ${unknown.join(', ')}. Available: ${Object.keys(checks).join(', ')}`);
  process.exit(1);
}
const wanted = name => !chosen.length || chosen.includes(name);

await ensurePackages();
if (wanted('flows')) await ensureBrowser();
mkdirSync(join(root, '.local'), {recursive: true});
onInterrupt();

const total = {passed: 0, failed: 0};

async function run(name) {
  if (!wanted(name)) return true;
  const begin = Date.now();
  const {passed, failed, output} = await checks[name]();
  total.passed += passed;
  total.failed += failed;
  const seconds = ((Date.now() - begin) / 1000).toFixed(1);
  console.log(`${failed ? '✗' : '✓'} ${name}: ${passed} passed, ${failed} failed (${seconds} s)`);
  if (failed) console.log(output.slice(-20000));
  return !failed;
}

// the tests and the bundles take longest; the quick checks run beside them
await Promise.all([run('bundles'), run('unit'), run('types').then(() => run('lint')), run('native')]);
await run('flows');
rmSync(join(root, '.local/unit.json'), {force: true});

console.log(`${total.passed} passed, ${total.failed} failed`);
process.exit(total.failed ? 1 : 0);
