import {join, relative} from 'node:path';
import {build, type Plugin} from 'esbuild';
import type * as Application from './application.fixture';

const ROOT = join(__dirname, '../../..');

/** What a run gets from its device in place of the real thing: modules by their paths, packages by their names. */
export interface Host {
  modules: {[name: string]: object};
  globals: {[name: string]: unknown};
}

/** These are the same for all runs: they remember nothing. */
const SHARED = ['immutable', 'redux', 'redux-thunk'];
const OWN = ['leancloud-storage/core'];
const FROM_HOST = [
  /^app\/platform\/(?!network|firstPaint)/,
  /^app\/router\/(index|SceneHost)\./,
  /^app\/components\/overlays\/(Toast|DialogManager)\./,
  /^app\/services\/(analytics|upload)\./,
  /^packages\/common\/cloud\/httpTransport\./,
  /^packages\/messaging\/(withLine|init)\./,
];

interface Options {
  /** Says what the runs offer; it is evaluated for each. */
  entry?: string;
  /** Of what comes from the host otherwise: the application's own here. */
  real?: RegExp;
  /** Packages that belong to the run, by the file that is taken. */
  packages?: {[name: string]: string};
  /** What the host gives under such a name takes the place of the real thing. */
  globals?: string[];
}

const parts = ({real, packages = {}}: Options): Plugin => ({
  name: 'parts',
  setup({onResolve, onLoad}) {
    onResolve({filter: /^[^.@/]|^@[^/]/}, ({path, importer}) => {
      if (SHARED.includes(path)) return {path, external: true};
      if (OWN.includes(path) || path in packages || importer.includes('node_modules') || path.startsWith('node:'))
        return undefined;
      return {path, namespace: 'host'};
    });
    onLoad({filter: /.*/, namespace: 'host'}, ({path}) => fromHost(path));
    onLoad({filter: /\/(app|packages)\/.*\.tsx?$/}, ({path}) => {
      const name = relative(ROOT, path);
      if (real?.test(name) || !FROM_HOST.some(place => place.test(name))) return undefined;
      return fromHost(name.replace(/(\/index)?\.tsx?$/, ''));
    });
  },
});

const fromHost = (name: string) => ({contents: `module.exports = host.module(${JSON.stringify(name)})`});

/** Stands for whatever shows something: takes every call, and answers itself. */
const nothing: any = new Proxy(() => undefined, {
  get: (target, key) => {
    if (key === 'prototype') return target.prototype;
    if (key === Symbol.toPrimitive) return () => '';
    return key === 'then' || key === 'toJSON' || typeof key === 'symbol' ? undefined : nothing;
  },
  apply: () => nothing,
  construct: () => nothing,
  getPrototypeOf: () => nothing,
});

const moduleOf =
  ({modules}: Host) =>
  (name: string) =>
    modules[name] ? Object.setPrototypeOf({...modules[name], __esModule: true}, nothing) : nothing;

/** The application as one function: each call is a run with modules of its own, and costs some milliseconds. */
export async function bundled<App = typeof Application>(options: Options = {}): Promise<(host: Host) => App> {
  const {entry = join(__dirname, 'application.fixture.ts'), packages, globals = []} = options;
  const {outputFiles} = await build({
    entryPoints: [entry],
    bundle: true,
    write: false,
    format: 'cjs',
    platform: 'node',
    loader: {'.png': 'empty', '.html': 'text'},
    define: {'process.env.EXPO_PUBLIC_VERSION': JSON.stringify(process.env.EXPO_PUBLIC_VERSION)},
    alias: packages,
    plugins: [parts(options)],
    logLevel: 'error',
  });
  const code = outputFiles[0].text;
  const names = ['setTimeout', 'clearTimeout', 'setInterval', 'clearInterval', 'Date', 'console', ...globals];
  const start = new Function('module', 'require', 'host', ...names, `const exports = module.exports;${code}`);
  return host => {
    const module = {exports: {}};
    start(module, require, {module: moduleOf(host)}, ...names.map(name => host.globals[name]));
    return module.exports as App;
  };
}
