// Measures the client against baselines from the same run. To run only some parts: npm run bench -- lists article
import {ensureBrowser, ensurePackages} from './lib/install.mjs';
import {onInterrupt, start} from './lib/processes.mjs';

await ensurePackages();
await ensureBrowser();
onInterrupt();
start('node', ['--import', 'tsx', 'e2e/bench/run.ts', ...process.argv.slice(2)]).on('exit', code =>
  process.exit(code ?? 1),
);
