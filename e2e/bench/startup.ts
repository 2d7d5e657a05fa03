import {mkdirSync, readFileSync, writeFileSync} from 'node:fs';
import {join} from 'node:path';
import {gzipSync} from 'node:zlib';
import type {Browser, Page} from 'playwright-core';
import {startServer} from '@/backend/httpServer';
import {resetStorageBeforeStart, SMALL_PHONE, until} from '../flow';
import {savedUserId, signIn} from '../steps';
import {build, buildClient} from './build';
import {median, type Result} from './measuring';

const RUNS = 7;

interface Start {
  /** Milliseconds until the first picture or text shows. */
  time: number;
  /** Kilobytes of JavaScript loaded until the first picture or text shows, gzipped. */
  script: number;
  /** Kilobytes of JavaScript loaded until the first text shows, gzipped. */
  scriptForText: number;
}

/** Runs in the page. Returns the current time once the application shows text or, with `orPicture`, a picture. */
function firstShown(orPicture: boolean) {
  const root = document.getElementById('root');
  const pictures = orPicture ? [...(root?.querySelectorAll('img') ?? [])] : [];
  return (root?.textContent.trim() || pictures.some(picture => picture.complete)) && performance.now();
}

const scriptsUntil = (time: number) =>
  (performance.getEntriesByType('resource') as PerformanceResourceTiming[])
    .filter(({name, responseEnd}) => name.endsWith('.js') && responseEnd <= time)
    .map(({name}) => new URL(name).pathname);

/** Opens a built client. Measures how fast it shows something, and how much JavaScript it loads until then. */
async function start(page: Page, clientDir: string, url: string): Promise<Start> {
  const sizeOf = (script: string) => gzipSync(readFileSync(join(clientDir, script))).length / 1024;
  const shown = async (orPicture: boolean) => {
    const time = Number(await (await page.waitForFunction(firstShown, orPicture)).jsonValue());
    const scripts = await page.evaluate(scriptsUntil, time);
    return {time, script: scripts.reduce((sum, script) => sum + sizeOf(script), 0)};
  };
  await page.goto(url, {waitUntil: 'commit'});
  const first = await shown(true);
  const {script} = await shown(false);
  await page.close();
  return {...first, scriptForText: script};
}

/** Measures the JavaScript that a signed-in user's client loads until the first text shows on the next visit. */
async function startAsMember(browser: Browser, clientDir: string, url: string): Promise<number> {
  const context = await browser.newContext({viewport: SMALL_PHONE});
  const page = await context.newPage();
  await resetStorageBeforeStart(page, url);
  await page.goto(url);
  await signIn({page} as Parameters<typeof signIn>[0]);
  await until(async () => Boolean(await savedUserId(page)), 'the sign-in is stored');
  await page.close();
  const {scriptForText} = await start(await context.newPage(), clientDir, url);
  await context.close();
  return scriptForText;
}

const BARE = '.local/bare';
const PRODUCT = 'dist/product';

export function buildForStartup() {
  buildBarePage();
  buildClient(PRODUCT, false);
}

/** Compares the production client with a bare page. */
export async function measureStartup(browser: Browser): Promise<Result[]> {
  const clients = [`${BARE}/dist`, PRODUCT];
  const servers = await Promise.all(clients.map(clientDir => startServer({clientDir, quiet: true})));
  const starts: Start[][] = [[], []];
  for (let run = 0; run < RUNS * clients.length; run += 1) {
    const which = run % clients.length;
    starts[which].push(await start(await browser.newPage({viewport: SMALL_PHONE}), clients[which], servers[which].url));
  }
  const memberScript = await startAsMember(browser, PRODUCT, servers[1].url);
  await Promise.all(servers.map(server => server.close()));
  const medians = (key: keyof Start) => {
    const [baseline, value] = starts.map(runs => median(runs.map(run => run[key])));
    return {value, baseline};
  };
  const text = medians('scriptForText');
  return [
    {what: 'start until a picture or text shows', ...medians('time'), goal: 1.5, unit: 'ms'},
    {what: 'JavaScript until a picture or text shows', ...medians('script'), goal: 1.4, unit: 'KB'},
    {what: 'JavaScript until text shows', ...text, goal: 2.2, unit: 'KB'},
    {what: 'JavaScript until text shows, signed in', ...text, value: memberScript, goal: 2.2, unit: 'KB'},
  ];
}

const PAGE = `
import {registerRootComponent} from 'expo';
import {Text} from 'react-native';
import {NavigationContainer} from '@react-navigation/native';
import {createStackNavigator} from '@react-navigation/stack';
import {createBottomTabNavigator} from '@react-navigation/bottom-tabs';
const Stack = createStackNavigator();
const Tabs = createBottomTabNavigator();
const Page = () => <Text>WEXA</Text>;
const Home = () => <Tabs.Navigator><Tabs.Screen name="page" component={Page} /></Tabs.Navigator>;
registerRootComponent(() => (
  <NavigationContainer><Stack.Navigator><Stack.Screen name="home" component={Home} /></Stack.Navigator></NavigationContainer>
));
`;

const METRO = `
const {getDefaultConfig} = require('expo/metro-config');
const config = getDefaultConfig(__dirname);
config.watchFolders = [require('path').resolve(__dirname, '../../node_modules')];
module.exports = config;
`;

/** Builds the baseline: a page with one word, which uses the client's navigation library. */
function buildBarePage() {
  mkdirSync(BARE, {recursive: true});
  const write = (name: string, text: string) => writeFileSync(join(BARE, name), text);
  write('package.json', JSON.stringify({name: 'bare', version: '1.0.0', main: 'index.js'}));
  write('app.json', JSON.stringify({expo: {name: 'bare', slug: 'bare', platforms: ['web'], web: {bundler: 'metro'}}}));
  write('babel.config.js', "module.exports = {presets: ['babel-preset-expo']};");
  write('metro.config.js', METRO);
  write('index.js', PAGE);
  build(BARE, 'npx', ['expo', 'export', '--platform', 'web', '--output-dir', 'dist'], {
    cwd: BARE,
    env: {...process.env, EXPO_OFFLINE: '1', EXPO_NO_TELEMETRY: '1', CI: '1'},
  });
}
