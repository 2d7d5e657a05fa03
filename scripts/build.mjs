// Builds the client: npm run build -- [web|all] [folder]
import {createHash} from 'node:crypto';
import {existsSync, readdirSync, readFileSync, rmSync, writeFileSync} from 'node:fs';
import {dirname, join, resolve} from 'node:path';
import {ensurePackages} from './lib/install.mjs';
import {offlineEnv, onInterrupt, root, runToEnd} from './lib/processes.mjs';
import {splitShared} from './lib/sharedCode.js';

const [platform = 'all', folder = 'dist/app'] = process.argv.slice(2);

/**
 * The page's tag for the file with all modules that several scenes share. The bundler's page would load this whole file
 * before anything shows.
 */
const SHARED = /<script src="([^"]*__common[^"]*)" defer><\/script>/;
/** Names of the files that contain the first page's code: `app/firstPage.ts` and the backend's client library. */
const FIRST_PAGE = ['firstPage', 'core'];

/**
 * Returns a page script that loads the shared modules from two files: `first` before the first page, `rest` before any
 * other scene. `withoutRest` lists the files (by URL) and modules (by id) that don't need `rest`. Files load one after
 * another, because a module stays broken if it runs before the modules that it needs.
 */
const loaderOfShared = (first, rest, withoutRest) => `<script>
  (() => {
    const withoutRest = new Set(${JSON.stringify(withoutRest)});
    let load;
    Object.defineProperty(globalThis, '__loadBundleAsync', {
      configurable: true,
      get: () => load && (async wanted => {
        await load('${first}');
        if (!withoutRest.has(wanted)) await load('${rest}');
        if (typeof wanted === 'string') await load(wanted);
      }),
      set: given => (load = given),
    });
  })();
</script>`;

/**
 * Splits the file of shared modules in two, with a hash of the content in each name. Returns the script that loads
 * them.
 */
function splitSharedFile(built, shared) {
  const addresses = dirname(shared);
  const scripts = join(built, addresses);
  const pageFiles = FIRST_PAGE.map(name => {
    const files = readdirSync(scripts).filter(file => file.replace(/-[0-9a-f]+\.js$/, '') === name);
    if (files.length !== 1)
      throw new Error(`The build must contain one file called ${name}, but contains ${files.length}`);
    return files[0];
  });
  const read = file => readFileSync(join(scripts, file), 'utf8');
  const {first, rest, ids} = splitShared(readFileSync(join(built, shared), 'utf8'), pageFiles.map(read));
  const write = (name, script) => {
    const file = `${name}-${createHash('md5').update(script).digest('hex')}.js`;
    writeFileSync(join(scripts, file), script);
    return `${addresses}/${file}`;
  };
  rmSync(join(built, shared));
  return loaderOfShared(write('firstShared', first), write('shared', rest), [
    ...pageFiles.map(file => `${addresses}/${file}`),
    ...ids,
  ]);
}

await ensurePackages();
onInterrupt();
const {code, output} = await runToEnd('npx', ['expo', 'export', '--platform', platform, '--output-dir', folder], {
  env: {...process.env, ...offlineEnv, CI: '1', NODE_ENV: 'production'},
});
if (code) {
  console.error(output);
  process.exit(code);
}
const built = resolve(root, folder);
const page = join(built, 'index.html');
if (existsSync(page)) {
  const text = readFileSync(page, 'utf8');
  if (!SHARED.test(text)) throw new Error('index.html loads no file of shared modules (__common)');
  writeFileSync(
    page,
    text.replace(SHARED, (_, shared) => splitSharedFile(built, shared)),
  );
}
console.log(`Built into ${folder}`);
