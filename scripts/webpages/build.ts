// Builds the pages for web views, each from a folder with a page.html, into strings in app/webpages: npm run webpages
import {existsSync, readdirSync, readFileSync, writeFileSync} from 'node:fs';
import {dirname, join} from 'node:path';
import {build} from 'esbuild';
import {Colors} from '@/app/constants/Theme';

// methods of the editor's library, which only have the same names as newer built-in methods
const OWN_METHODS = ['move', 'register'];

const TARGET = join(__dirname, '../../app/webpages');

const colors = {
  text: Colors.mainTextColor,
  soft: Colors.text60,
  quiet: Colors.text96,
  brand: Colors.mainColor,
  ground: Colors.bgColor,
  line: Colors.BrColor,
  faint: Colors.textB4,
};

/** A small icon as a CSS `url()`. */
function sign(name: string, size: number, color: string) {
  const drawing = readFileSync(require.resolve(`@phosphor-icons/core/regular/${name}.svg`), 'utf8');
  const sized = drawing.replace('<svg', `<svg width="${size}" height="${size}"`).replace('currentColor', color);
  return `url("data:image/svg+xml,${encodeURIComponent(sized)}")`;
}

const signs = {
  missing: sign('image-broken', 28, Colors.textB4),
  picture: sign('image', 22, Colors.text96),
  remove: sign('x', 18, Colors.white),
};

/** Definitions of the CSS variables that a page's styles use. */
const variablesOf = (styles: string) =>
  Object.entries({...colors, ...signs})
    .filter(([name]) => styles.includes(`var(--${name})`))
    .map(([name, value]) => `--${name}:${value}`);

/** Names of methods that older web views lack and `olderEngines.ts` doesn't add. */
function newerMethods(): string[] {
  const folder = join(dirname(require.resolve('typescript/package.json')), 'lib');
  const added = readFileSync(join(__dirname, 'olderEngines.ts'), 'utf8');
  const known = new Set<string>();
  const newer = new Set<string>();
  for (const file of readdirSync(folder).filter(name => /^lib\.es(?!.*full)/.test(name))) {
    const names = /^lib\.es(202[1-9]|next)/.test(file) ? newer : known;
    const methods = readFileSync(join(folder, file), 'utf8').matchAll(/^ {4}(\w+)(?:<[^(]*>)?\(/gm);
    for (const [, name] of methods) names.add(name);
  }
  return [...newer].filter(name => !known.has(name) && !added.includes(`'${name}'`) && !OWN_METHODS.includes(name));
}

/** Fails if a page calls methods that older web views lack: the bundler rewrites newer syntax, but adds no methods. */
function refuseNewer(page: string, code: string) {
  const used = newerMethods().filter(name => new RegExp(`\\.${name}\\b`).test(code));
  if (used.length) throw new Error(`${page}: older web views lack ${used}; olderEngines.ts can add them`);
}

/** Bundles a page into one HTML text that needs no other file, since web views load it from a string. */
async function page(name: string) {
  const {outputFiles} = await build({
    entryPoints: ['page.ts', 'page.css'].map(file => join(__dirname, name, file)),
    inject: [join(__dirname, 'olderEngines.ts')],
    bundle: true,
    minify: true,
    write: false,
    outdir: TARGET,
    target: ['chrome80', 'safari15'],
    loader: {'.svg': 'text'},
  });
  const code = (kind: string) => outputFiles.find(({path}) => path.endsWith(kind))?.text.trim() ?? '';
  refuseNewer(name, code('.js'));
  const styles = code('.css');
  const body = readFileSync(join(__dirname, name, 'page.html'), 'utf8').trim();
  return [
    '<!doctype html><html lang="zh-CN"><head><meta charset="utf-8">',
    '<meta name="viewport" content="width=device-width,initial-scale=1,user-scalable=no,viewport-fit=cover">',
    `<style>:root{${variablesOf(styles).join(';')}}${styles}</style></head>`,
    `<body>${body}<script>${code('.js')}</script></body></html>`,
  ].join('');
}

async function main() {
  const names = readdirSync(__dirname).filter(name => existsSync(join(__dirname, name, 'page.html')));
  for (const name of names) {
    const text = (await page(name)).replace(/[\\`]|\$(?=\{)/g, '\\$&');
    writeFileSync(
      join(TARGET, `${name}.ts`),
      `// Built from scripts/webpages/${name}: npm run webpages\nexport const ${name}Page = \`${text}\`;\n`,
    );
  }
}

main();
