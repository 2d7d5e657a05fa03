// Builds the pages that web views show, each from a folder here, into texts of the client: npm run webpages
import {readdirSync, readFileSync, writeFileSync} from 'node:fs';
import {join} from 'node:path';
import {build} from 'esbuild';
import {Colors} from '@/app/constants/Theme';

const TARGET = join(__dirname, '../../app/webpages');

const colors = {
  text: Colors.mainTextColor,
  soft: Colors.text60,
  quiet: Colors.text96,
  brand: Colors.mainColor,
  ground: Colors.bgColor,
  line: Colors.BrColor,
};

/** A small sign of the icon set as an address. */
function sign(name: string, size: number, color: string) {
  const drawing = readFileSync(require.resolve(`@phosphor-icons/core/regular/${name}.svg`), 'utf8');
  const sized = drawing.replace('<svg', `<svg width="${size}" height="${size}"`).replace('currentColor', color);
  return `url("data:image/svg+xml,${encodeURIComponent(sized)}")`;
}

const variables = Object.entries({...colors, missing: sign('image-broken', 28, Colors.textB4)}).map(
  ([name, value]) => `--${name}:${value}`,
);

/** One page without any other file, since it is loaded from a text. */
async function page(name: string) {
  const {outputFiles} = await build({
    entryPoints: ['page.ts', 'page.css'].map(file => join(__dirname, name, file)),
    bundle: true,
    minify: true,
    write: false,
    outdir: TARGET,
    target: ['chrome80', 'safari15'],
  });
  const code = (kind: string) => outputFiles.find(({path}) => path.endsWith(kind))?.text.trim() ?? '';
  const body = readFileSync(join(__dirname, name, 'page.html'), 'utf8').trim();
  return [
    '<!doctype html><html lang="zh-CN"><head><meta charset="utf-8">',
    '<meta name="viewport" content="width=device-width,initial-scale=1,user-scalable=no">',
    `<style>:root{${variables.join(';')}}${code('.css')}</style></head>`,
    `<body>${body}<script>${code('.js')}</script></body></html>`,
  ].join('');
}

async function main() {
  const names = readdirSync(__dirname, {withFileTypes: true}).filter(entry => entry.isDirectory());
  for (const {name} of names) {
    const text = (await page(name)).replace(/[\\`]|\$(?=\{)/g, '\\$&');
    writeFileSync(
      join(TARGET, `${name}.ts`),
      `// Built from scripts/webpages/${name}: npm run webpages\nexport const ${name}Page = \`${text}\`;\n`,
    );
  }
}

main();
