// Builds the client: npm run build -- [web|all] [folder]
import {createHash} from 'node:crypto';
import {existsSync, readdirSync, readFileSync, rmSync, writeFileSync} from 'node:fs';
import {dirname, join, resolve} from 'node:path';
import {ensurePackages} from './lib/install.mjs';
import {offline, onInterrupt, root, runToEnd} from './lib/processes.mjs';
import {splitShared} from './lib/sharedCode.js';

const [platform = 'all', folder = 'dist/app'] = process.argv.slice(2);

const SHARED = /<script src="([^"]*__common[^"]*)" defer><\/script>/;
/** The names of the first page's files: `app/firstPage.ts` and the backend's client library. */
const FIRST_PAGE = ['firstPage', 'core'];

/**
 * The bundler puts code that several scenes share into one file, which the page would load before anything shows. This
 * page script loads two files in its place: `first` with the first page, and `rest` before any other scene. `own` has
 * the URLs of the first page's files and the numbers of the modules in `first`, which don't need `rest`. Files load one
 * after another, because a module stays broken if it runs before the modules that it needs.
 */
const withFirstScene = (first, rest, own) => `<script>
  (() => {
    const own = new Set(${JSON.stringify(own)});
    let load;
    Object.defineProperty(globalThis, '__loadBundleAsync', {
      configurable: true,
      get: () => load && (async wanted => {
        await load('${first}');
        if (!own.has(wanted)) await load('${rest}');
        if (typeof wanted === 'string') await load(wanted);
      }),
      set: given => (load = given),
    });
  })();
</script>`;

/**
 * Splits the shared file in two, each with a hash of its content in its name. Returns the script that takes the file's
 * place in the page.
 */
function partShared(built, shared) {
  const addresses = dirname(shared);
  const scripts = join(built, addresses);
  const pageFiles = FIRST_PAGE.map(name => {
    const files = readdirSync(scripts).filter(file => file.replace(/-[0-9a-f]+\.js$/, '') === name);
    if (files.length !== 1) throw new Error(`The first page's file ${name} is there ${files.length} times`);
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
  return withFirstScene(write('firstShared', first), write('shared', rest), [
    ...pageFiles.map(file => `${addresses}/${file}`),
    ...ids,
  ]);
}

await ensurePackages();
onInterrupt();
const {code, output} = await runToEnd('npx', ['expo', 'export', '--platform', platform, '--output-dir', folder], {
  env: {...process.env, ...offline, CI: '1', NODE_ENV: 'production'},
});
if (code) {
  console.error(output);
  process.exit(code);
}
const built = resolve(root, folder);
const page = join(built, 'index.html');
if (existsSync(page)) {
  const text = readFileSync(page, 'utf8');
  if (!SHARED.test(text)) throw new Error('The page names no file that the scenes share');
  writeFileSync(
    page,
    text.replace(SHARED, (_, shared) => partShared(built, shared)),
  );
}
console.log(`Built into ${folder}`);
