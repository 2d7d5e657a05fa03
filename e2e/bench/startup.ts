import {spawnSync} from 'node:child_process';
import {mkdirSync, readFileSync, writeFileSync} from 'node:fs';
import {join} from 'node:path';
import {gzipSync} from 'node:zlib';
import type {Browser} from 'playwright-core';
import {startServer} from '@/backend/httpServer';
import {SMALL} from '../flow';

export interface Startup {
  /** Milliseconds to the first picture or text. */
  time: number;
  /** Kilobytes of script, packed as servers send them. */
  script: number;
}

const RUNS = 7;
const median = (values: number[]) => values.sort((a, b) => a - b)[Math.floor(values.length / 2)];

/** Runs in the page: the moment when the application itself shows a text or a picture. */
function firstShown() {
  const root = document.getElementById('root');
  const pictures = [...(root?.querySelectorAll('img') ?? [])];
  return (root?.textContent.trim() || pictures.some(picture => picture.complete)) && performance.now();
}

const scriptsUntil = (time: number) =>
  (performance.getEntriesByType('resource') as PerformanceResourceTiming[])
    .filter(({name, responseEnd}) => name.endsWith('.js') && responseEnd <= time)
    .map(({name}) => new URL(name).pathname);

/** How fast a built client shows something, and what it loads until then. */
export async function measureStartup(browser: Browser, clientDir: string): Promise<Startup> {
  const server = await startServer({clientDir, quiet: true});
  const packed = (script: string) => gzipSync(readFileSync(join(clientDir, script))).length / 1024;
  const runs: Startup[] = [];
  for (let run = 0; run < RUNS; run += 1) {
    const page = await browser.newPage({viewport: SMALL});
    await page.goto(server.url, {waitUntil: 'commit'});
    const time = Number(await (await page.waitForFunction(firstShown)).jsonValue());
    const scripts = await page.evaluate(scriptsUntil, time);
    runs.push({time, script: scripts.reduce((sum, script) => sum + packed(script), 0)});
    await page.close();
  }
  await server.close();
  return {time: median(runs.map(({time}) => time)), script: median(runs.map(({script}) => script))};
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

/** The yardstick: a bare page with the same navigation library. */
export function buildBarePage(root: string): string {
  const folder = join(root, '.local/bare');
  mkdirSync(folder, {recursive: true});
  const write = (name: string, text: string) => writeFileSync(join(folder, name), text);
  write('package.json', JSON.stringify({name: 'bare', version: '1.0.0', main: 'index.js'}));
  write('app.json', JSON.stringify({expo: {name: 'bare', slug: 'bare', platforms: ['web'], web: {bundler: 'metro'}}}));
  write('babel.config.js', "module.exports = {presets: ['babel-preset-expo']};");
  write('metro.config.js', METRO);
  write('index.js', PAGE);
  const {status, stdout, stderr} = spawnSync('npx', ['expo', 'export', '--platform', 'web', '--output-dir', 'dist'], {
    cwd: folder,
    env: {...process.env, EXPO_OFFLINE: '1', EXPO_NO_TELEMETRY: '1', CI: '1'},
  });
  if (status) throw new Error(`The bare page can't be built:\n${stdout}${stderr}`);
  return join(folder, 'dist');
}
