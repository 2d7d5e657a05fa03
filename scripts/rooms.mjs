// Writes into biome.json which folder may import which: npm run rooms. With --check it only checks that biome.json is
// up to date.
import {execFileSync} from 'node:child_process';
import {readFileSync, writeFileSync} from 'node:fs';
import {join} from 'node:path';
import {isDeepStrictEqual} from 'node:util';
import {root} from './lib/processes.mjs';

/** The folders of `app/` from the lowest layer to the highest. Each imports from lower layers and from its own. */
const rooms = [
  ['img'],
  ['constants'],
  ['platform', 'environment'],
  ['router'],
  ['services'],
  ['components'],
  ['cells'],
  ['scenes'],
];
/** No folder in `rooms` may import these: the files that combine all layers, and the local backend. */
const above = ['app/store/**', 'app/listeners/**', 'app/AppWEXA', 'app/routes', 'app/links', 'backend/**'];
/** The folders of `packages/` from the lowest layer to the highest. */
const packages = ['common', 'user', 'content', 'messaging'];

/** The folders of `backend/` from the lowest layer to the highest. */
const backend = [['people'], ['groups'], ['writing'], ['notices'], ['functions', 'seeds']];

/** Matches absolute imports (`@/…`) as well as relative ones. */
const bothWays = path => [`@/${path}`, `../**/${path.replace(/^(app|packages|backend)\/(?!\*)/, '')}`];

const rule = (includes, ...patterns) => ({
  includes: [includes],
  linter: {rules: {style: {noRestrictedImports: {level: 'error', options: {patterns}}}}},
});

const roomRules = rooms.flatMap((level, place) => {
  const higher = rooms.slice(place + 1).flat();
  const closed = {
    group: [...higher.map(name => `app/${name}/**`), ...above].flatMap(bothWays),
    message:
      'Imports go one way: scenes, cells, components, services, router, environment and platform, constants, img.',
  };
  const indexes = {
    group: ['@/packages/user', '@/packages/content'],
    message: 'Import from the file that defines it: an index loads its whole package.',
  };
  return level.map(name => rule(`app/${name}/**`, closed, indexes));
});

const packageRules = packages.map((name, place) => {
  const higher = packages.slice(place + 1).map(other => `packages/${other}`);
  return rule(`packages/${name}/**`, {
    group: [...higher, ...higher.map(path => `${path}/**`), 'app/**'].flatMap(bothWays),
    message: 'Imports go one way: messaging, content, user, common; no package imports the app.',
  });
});

const backendRules = backend.slice(0, -1).flatMap((level, place) => {
  const higher = backend.slice(place + 1).flat();
  return level.map(name =>
    rule(`backend/${name}/**`, {
      group: higher.map(other => `backend/${other}/**`).flatMap(bothWays),
      message: 'Imports go one way: notices, writing, groups, people.',
    }),
  );
});

const file = join(root, 'biome.json');
const settings = JSON.parse(readFileSync(file, 'utf8'));
const isOurs = ({linter}) => typeof linter?.rules?.style?.noRestrictedImports === 'object';
const ours = [...roomRules, ...packageRules, ...backendRules];
const overrides = [...ours, ...settings.overrides.filter(override => !isOurs(override))];

if (!process.argv.includes('--check')) {
  writeFileSync(file, JSON.stringify({...settings, overrides}, null, 2));
  execFileSync('npx', ['biome', 'format', '--write', file], {cwd: root, stdio: 'inherit'});
} else if (!isDeepStrictEqual(settings.overrides, overrides)) {
  console.error('biome.json is out of date with the table in scripts/rooms.mjs: run npm run rooms');
  process.exitCode = 1;
}
