import {createHash} from 'node:crypto';
import {existsSync, mkdirSync, readdirSync, readFileSync, renameSync, writeFileSync} from 'node:fs';
import {dirname, join} from 'node:path';
import {fail} from '../errors';
import type {Accepted} from './accepted';
import {ROOT, readTypes, type Shapes} from './readTypes';
import {conform, Misfit} from './shapes';

const KEPT = join(ROOT, '.cache/accepted.json');
const SOURCES = [__dirname, join(ROOT, 'packages/common/contract')];

/** Reading the types takes a second, so the outcome is kept until one of them changes. */
function readAccepted(): Shapes {
  const hash = createHash('sha256');
  for (const folder of SOURCES) for (const name of readdirSync(folder)) hash.update(readFileSync(join(folder, name)));
  const version = hash.digest('hex');
  const kept = existsSync(KEPT) ? JSON.parse(readFileSync(KEPT, 'utf8')) : undefined;
  if (kept?.version === version) return kept.shapes;
  const shapes = readTypes(join(__dirname, 'accepted.ts'), 'Accepted');
  mkdirSync(dirname(KEPT), {recursive: true});
  // others may be reading and writing it
  writeFileSync(`${KEPT}.${process.pid}`, JSON.stringify({version, shapes}));
  renameSync(`${KEPT}.${process.pid}`, KEPT);
  return shapes;
}

let accepted: Shapes | undefined;

const WRONG_TYPE = 111;

/** What was sent, with nothing in it but what its type names; refuses what doesn't fit. */
export function admit<N extends keyof Accepted>(name: N, sent: unknown): Accepted[N] {
  accepted ??= readAccepted();
  const fitting = conform(accepted[name], sent);
  return fitting instanceof Misfit ? fail(WRONG_TYPE, `参数有误：${fitting.path || name}`) : (fitting as Accepted[N]);
}
