// Builds the client: npm run build -- [web|all] [folder]
import {existsSync, readFileSync, writeFileSync} from 'node:fs';
import {resolve} from 'node:path';
import {ensurePackages} from './lib/install.mjs';
import {offline, onInterrupt, root, runToEnd} from './lib/processes.mjs';

const [platform = 'all', folder = 'dist/app'] = process.argv.slice(2);

const SHARED = /<script src="([^"]*__common[^"]*)" defer><\/script>/;

/**
 * The bundler has the page load what several scenes share before anything shows. Here it comes with the first scene
 * that is loaded later, or alone for the address ''.
 */
const withFirstScene = shared => `<script>
  (() => {
    let load, shared;
    Object.defineProperty(globalThis, '__loadBundleAsync', {
      configurable: true,
      get: () => load && (path => (shared ??= load('${shared}').catch(error => {
        shared = undefined;
        throw error;
      })).then(() => path && load(path))),
      set: given => (load = given),
    });
  })();
</script>`;

ensurePackages();
onInterrupt();
const {code, output} = await runToEnd('npx', ['expo', 'export', '--platform', platform, '--output-dir', folder], {
  env: {...process.env, ...offline, CI: '1', NODE_ENV: 'production'},
});
if (code) {
  console.error(output);
  process.exit(code);
}
const page = resolve(root, folder, 'index.html');
if (existsSync(page)) {
  writeFileSync(
    page,
    readFileSync(page, 'utf8').replace(SHARED, (_, shared) => withFirstScene(shared)),
  );
}
console.log(`Built into ${folder}`);
