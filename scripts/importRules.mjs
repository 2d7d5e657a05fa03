// Generates importRules.json, Biome's rules for which folder may import which: npm run import-rules. With --check it only
// checks that the file is up to date.
import {execFileSync} from 'node:child_process';
import {readFileSync, writeFileSync} from 'node:fs';
import {join} from 'node:path';
import {isDeepStrictEqual} from 'node:util';
import {root} from './lib/processes.mjs';

/** The folders of `app/` from the lowest layer to the highest. Each imports from lower layers and from its own. */
const appLayers = [
  ['img'],
  ['constants'],
  ['platform', 'environment'],
  ['router'],
  ['services'],
  ['components'],
  ['cells'],
  ['scenes'],
];
/** Forbidden in all folders of `appLayers`: the parts of the app that combine all layers, and the local backend. */
const aboveAllLayers = ['app/store/**', 'app/listeners/**', 'app/AppWEXA', 'app/routes', 'app/links', 'backend/**'];
/** The folders of `packages/` from the lowest layer to the highest. */
const packageLayers = ['common', 'user', 'content', 'messaging'];

/** The folders of `backend/` from the lowest layer to the highest. */
const backendLayers = [['people'], ['groups'], ['writing'], ['notices'], ['functions', 'seeds']];

/** Returns patterns for a path: one for absolute imports (`@/…`), one for relative imports. */
const importPatterns = path => [`@/${path}`, `../**/${path.replace(/^(app|packages|backend)\/(?!\*)/, '')}`];

const rule = (includes, ...patterns) => ({
  includes: [includes],
  linter: {rules: {style: {noRestrictedImports: {level: 'error', options: {patterns}}}}},
});

const appRules = appLayers.flatMap((level, index) => {
  const higher = appLayers.slice(index + 1).flat();
  const higherLayers = {
    group: [...higher.map(name => `app/${name}/**`), ...aboveAllLayers].flatMap(importPatterns),
    message:
      'Imports go one way: scenes, cells, components, services, router, environment and platform, constants, img.',
  };
  const packageIndexes = {
    group: ['@/packages/user', '@/packages/content'],
    message: 'Import from the file that defines it: an index loads its whole package.',
  };
  return level.map(name => rule(`app/${name}/**`, higherLayers, packageIndexes));
});

const packageRules = packageLayers.map((name, index) => {
  const higher = packageLayers.slice(index + 1).map(other => `packages/${other}`);
  return rule(`packages/${name}/**`, {
    group: [...higher, ...higher.map(path => `${path}/**`), 'app/**'].flatMap(importPatterns),
    message: 'Imports go one way: messaging, content, user, common; no package imports the app.',
  });
});

const backendRules = backendLayers.slice(0, -1).flatMap((level, index) => {
  const higher = backendLayers.slice(index + 1).flat();
  return level.map(name =>
    rule(`backend/${name}/**`, {
      group: higher.map(other => `backend/${other}/**`).flatMap(importPatterns),
      message: 'Imports go one way: notices, writing, groups, people.',
    }),
  );
});

const file = join(root, 'importRules.json');
const rules = {overrides: [...appRules, ...packageRules, ...backendRules]};

if (!process.argv.includes('--check')) {
  writeFileSync(file, JSON.stringify(rules));
  execFileSync('npx', ['biome', 'format', '--write', file], {cwd: root, stdio: 'inherit'});
} else if (!isDeepStrictEqual(JSON.parse(readFileSync(file, 'utf8')), rules)) {
  console.error('importRules.json is out of date. To generate it from scripts/importRules.mjs: npm run import-rules');
  process.exitCode = 1;
}
