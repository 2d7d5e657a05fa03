// Walks through the built client in a real browser. To run only the flows with a text in their names:
//   FLOW=homework npm test -- flows
//   node --import tsx e2e/run.ts homework    without building the client again
import {existsSync, readdirSync} from 'node:fs';
import {availableParallelism} from 'node:os';
import {join} from 'node:path';
import type {Browser, Page} from 'playwright-core';
import {clockScript} from '../scripts/lib/testClock';
import {createTestbed, type Flow} from './flow';

const CLIENT = process.env.CLIENT_DIR ?? 'dist/app';
// flows mostly wait, for animations and the splash screen, so more of them can run than there are processors
const AT_ONCE = Math.max(4, Math.round(availableParallelism() * 2));

async function loadFlows(wanted = ''): Promise<Flow[]> {
  const folder = join(__dirname, 'flows');
  const files = readdirSync(folder).filter(file => file.endsWith('.ts'));
  const modules = await Promise.all(files.map(file => import(join(folder, file))));
  return modules.flatMap(module => module.flows as Flow[]).filter(({name}) => name.includes(wanted));
}

/** The visible texts from top to bottom: they show in the log why a flow failed. */
const readScreen = (page: Page) =>
  page.evaluate(() => {
    const {document, innerWidth, innerHeight} = globalThis as any;
    const texts = new Set<string>();
    for (let y = 5; y < innerHeight; y += 10) {
      for (const part of [0.15, 0.5, 0.85]) {
        const place = document.elementFromPoint(innerWidth * part, y);
        if (place && !place.childElementCount) texts.add(place.textContent.slice(0, 40));
      }
    }
    return [...texts].filter(Boolean).join(' | ');
  });

/** Returns whether the flow passed. */
async function play(browser: Browser, flow: Flow): Promise<boolean> {
  const {testbed, problems, closeTestbed} = await createTestbed(browser, CLIENT, clockScript, flow);
  const begin = Date.now();
  try {
    await flow.run(testbed);
    if (problems.length) throw new Error(`The page raised errors:\n${problems.join('\n')}`);
    console.log(`✓ ${flow.name} (${Date.now() - begin} ms)`);
    return true;
  } catch (error) {
    await testbed.shoot('failed').catch(() => undefined);
    const screen = await readScreen(testbed.page).catch(() => 'nothing');
    console.log(`✗ ${flow.name}\n${(error as Error).stack}\nOn the screen: ${screen}`);
    return false;
  } finally {
    await closeTestbed();
  }
}

async function main() {
  if (!existsSync(join(CLIENT, 'index.html'))) {
    console.error(`There is no built client in ${CLIENT}. "npm test -- flows" builds it and runs all flows.`);
    process.exit(1);
  }
  const flows = await loadFlows(process.argv[2] ?? process.env.FLOW);
  if (!flows.length) {
    console.error('No flow has this text in its name.');
    process.exit(1);
  }
  const {openBrowser} = await import('../scripts/lib/install.mjs');
  // pause after each action, as a user does: a fast machine would press before the page has handled the last press
  const browser = await openBrowser({slowMo: 50});
  // a promise that a finished flow left behind may still reject, which must not end the other flows
  process.on('unhandledRejection', error => console.log(`A flow that has ended left an error behind: ${error}`));
  /** Returns the flows that failed. */
  const playAll = async (waiting: Flow[], atOnce: number) => {
    const failed: Flow[] = [];
    const player = async () => {
      for (let flow = waiting.shift(); flow; flow = waiting.shift())
        if (!(await play(browser, flow))) failed.push(flow);
    };
    await Promise.all(Array.from({length: atOnce}, player));
    return failed;
  };
  let failed = await playAll([...flows], AT_ONCE);
  // on a busy machine some flows time out, so failed flows run up to two more times, the last time one by one. If many
  // flows fail, the cause is a fault, and repeating them all would take hours
  const isBroken = failed.length > Math.max(10, flows.length / 5);
  for (const atOnce of isBroken ? [] : [3, 1]) {
    for (const {name} of failed) console.log(`Repeating (up to ${atOnce} flows at once): ${name}`);
    failed = await playAll(failed, atOnce);
  }
  const failedCount = failed.length;
  await browser.close();
  console.log(`${flows.length - failedCount} passed, ${failedCount} failed`);
  process.exit(failedCount ? 1 : 0);
}

main();
