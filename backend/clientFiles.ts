import {existsSync, readFileSync, statSync} from 'node:fs';
import {extname, join, resolve, sep} from 'node:path';
import {unescape} from 'node:querystring';
import type {BackendResponse} from './backend';
import {contentTypeOf} from './contentTypes';

/** Returns a file of the web client; for its pages (paths without an extension) `index.html`. */
export function clientFile(folder: string, path: string): BackendResponse | undefined {
  const root = resolve(folder);
  const wanted = join(root, unescape(path));
  if (!wanted.startsWith(root + sep) && wanted !== root) return undefined;
  const isFile = existsSync(wanted) && statSync(wanted).isFile();
  if (!isFile && extname(wanted)) return undefined;
  const file = isFile ? wanted : join(root, 'index.html');
  if (!existsSync(file)) return undefined;
  return {status: 200, type: contentTypeOf(file), body: readFileSync(file)};
}
