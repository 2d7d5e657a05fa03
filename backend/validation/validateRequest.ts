import {createHash} from 'node:crypto';
import {existsSync, mkdirSync, readdirSync, readFileSync, renameSync, writeFileSync} from 'node:fs';
import {dirname, join} from 'node:path';
import {fail} from '../errors';
import {PROJECT_ROOT, readTypes, type Shapes} from './readTypes';
import type {RequestTypes} from './requestTypes';
import {fitToShape, ShapeMismatch} from './shapes';

const CACHE_FILE = join(PROJECT_ROOT, '.cache/accepted.json');
const SOURCES = [__dirname, join(PROJECT_ROOT, 'packages/common/contract')];

/** Reading the types takes a second, so the result is cached in a file until one of the source files changes. */
function readAccepted(): Shapes {
  const hash = createHash('sha256');
  for (const folder of SOURCES) for (const name of readdirSync(folder)) hash.update(readFileSync(join(folder, name)));
  const version = hash.digest('hex');
  const cached = existsSync(CACHE_FILE) ? JSON.parse(readFileSync(CACHE_FILE, 'utf8')) : undefined;
  if (cached?.version === version) return cached.shapes;
  const shapes = readTypes(join(__dirname, 'requestTypes.ts'), 'RequestTypes');
  mkdirSync(dirname(CACHE_FILE), {recursive: true});
  // other processes may read or write the file at the same time
  writeFileSync(`${CACHE_FILE}.${process.pid}`, JSON.stringify({version, shapes}));
  renameSync(`${CACHE_FILE}.${process.pid}`, CACHE_FILE);
  return shapes;
}

let accepted: Shapes | undefined;

const WRONG_TYPE = 111;

/** Returns `sent` with only the fields that its type names; refuses values of another type. */
export function validateRequest<N extends keyof RequestTypes>(name: N, sent: unknown): RequestTypes[N] {
  accepted ??= readAccepted();
  const fitting = fitToShape(accepted[name], sent);
  return fitting instanceof ShapeMismatch
    ? fail(WRONG_TYPE, `参数有误：${fitting.path || name}`)
    : (fitting as RequestTypes[N]);
}
