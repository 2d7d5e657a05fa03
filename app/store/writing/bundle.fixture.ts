import {join, relative} from 'node:path';
import {build, type Plugin} from 'esbuild';
import type * as Application from './application.fixture';

const ROOT = join(__dirname, '../../..');

/** Replacements for modules and globals of the app. Modules are named by path without extension, packages by name. */
export interface Host {
  modules: {[name: string]: object};
  globals: {[name: string]: unknown};
}

/** Packages without state, which all runs share. */
const SHARED = ['immutable', 'redux', 'redux-thunk'];
const LOADED_ANEW = ['leancloud-storage/core'];
const FROM_HOST = [
  /^app\/platform\/(?!network|firstPaint)/,
  /^app\/router\/(index|SceneHost)\./,
  /^app\/components\/overlays\/(Toast|DialogManager)\./,
  /^app\/services\/(analytics|upload)\./,
  /^packages\/common\/cloud\/httpTransport\./,
  /^packages\/messaging\/(runWithMessaging|init)\./,
];

interface Options {
  /** The file whose exports each run returns. */
  entry?: string;
  /** Modules that aren't faked although `FROM_HOST` matches them. */
  real?: RegExp;
  /** Packages that each run loads anew, with the file to bundle. */
  packages?: {[name: string]: string};
  /** More globals that the host replaces. */
  globals?: string[];
}

const replaceModules = ({real, packages = {}}: Options): Plugin => ({
  name: 'parts',
  setup({onResolve, onLoad}) {
    onResolve({filter: /^[^.@/]|^@[^/]/}, ({path, importer}) => {
      if (SHARED.includes(path)) return {path, external: true};
      if (
        LOADED_ANEW.includes(path) ||
        path in packages ||
        importer.includes('node_modules') ||
        path.startsWith('node:')
      )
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

/** A fake for everything that only shows something: every call and property returns the fake itself. */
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

/** Bundles the app into one function. Each call starts a run with its own modules and takes some milliseconds. */
export async function bundleApp<App = typeof Application>(options: Options = {}): Promise<(host: Host) => App> {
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
    plugins: [replaceModules(options)],
    logLevel: 'error',
  });
  const code = outputFiles[0].text;
  const names = ['setTimeout', 'clearTimeout', 'setInterval', 'clearInterval', 'Date', 'console', ...globals];
  const start = new Function('module', 'require', 'host', ...names, `const exports = module.exports;${code}`);
  return host => {
    // throws if a file was renamed: its replacement would have no effect
    for (const name of Object.keys(host.modules))
      require.resolve(/^(app|packages)\//.test(name) ? join(ROOT, name) : name);
    const module = {exports: {}};
    start(module, require, {module: moduleOf(host)}, ...names.map(name => host.globals[name]));
    return module.exports as App;
  };
}
