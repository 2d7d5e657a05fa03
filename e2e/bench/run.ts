// Measures the client: node --import tsx e2e/bench/run.ts [names of parts]
import {startServer} from '@/backend/httpServer';
import {measureActivity} from './activity';
import {measureArticle} from './article';
import {buildClient} from './build';
import {measureClass} from './classMembers';
import {measureGroup} from './group';
import {measureHomework} from './homework';
import {measureKeys} from './keys';
import {measureLists} from './lists';
import type {Measure, Result} from './measuring';
import {measureProfile} from './profile';
import {buildForStartup, measureStartup} from './startup';
import {measureChats, measureMountedRows, measureSaving, measureStore} from './store';

const PARTS: Record<string, Measure> = {
  startup: measureStartup,
  store: measureStore,
  rows: measureMountedRows,
  saving: measureSaving,
  lists: measureLists,
  chats: measureChats,
  article: measureArticle,
  keys: measureKeys,
  profile: measureProfile,
  homework: measureHomework,
  group: measureGroup,
  class: measureClass,
  activity: measureActivity,
};

/** Minutes after which a part fails. On an idle machine each part takes less than one. */
const LIMIT = 5;
const CLIENT = 'dist/bench';

const show = ({what, value, baseline, goal, unit}: Result) => {
  const ratio = value / baseline;
  const verdict = ratio <= goal ? 'ok' : `over ${goal}`;
  console.log(
    `  ${what.padEnd(42)} ${value.toFixed(1).padStart(9)} ${unit.padEnd(3)} baseline ${baseline.toFixed(1).padStart(9)}  ×${ratio.toFixed(2)}  ${verdict}`,
  );
};

/** Each part gets its own browser and backend, so that one that leaves data behind or hangs can't affect the next. */
async function run(name: string) {
  console.log(`${name}…`);
  const {openBrowser} = await import('../../scripts/lib/install.mjs');
  const browser = await openBrowser({args: ['--enable-precise-memory-info', '--js-flags=--expose-gc']});
  const server = await startServer({clientDir: CLIENT, quiet: true});
  let timer: NodeJS.Timeout | undefined;
  const limit = new Promise<never>((_, reject) => {
    timer = setTimeout(() => reject(new Error(`The benchmark took longer than ${LIMIT} minutes`)), LIMIT * 60_000);
  });
  try {
    for (const result of await Promise.race([PARTS[name](browser, server.url, server.backend.control), limit])) {
      show(result);
    }
    return true;
  } catch (error) {
    console.log(`  failed: ${(error as Error).stack}`);
    return false;
  } finally {
    clearTimeout(timer);
    await browser.close();
    await server.close();
  }
}

async function main() {
  const names = process.argv.length > 2 ? process.argv.slice(2) : Object.keys(PARTS);
  const unknown = names.filter(name => !(name in PARTS));
  if (unknown.length)
    throw new Error(`Unknown benchmarks: ${unknown.join(', ')}. Available: ${Object.keys(PARTS).join(', ')}`);
  if (names.includes('startup')) buildForStartup();
  if (names.some(name => name !== 'startup')) buildClient(CLIENT, true);
  let failed = 0;
  for (const name of names) if (!(await run(name))) failed += 1;
  process.exit(failed ? 1 : 0);
}

main();
