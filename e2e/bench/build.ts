import {type SpawnSyncOptions, spawnSync} from 'node:child_process';

const LIMIT = 10 * 60_000;

export function build(folder: string, command: string, args: string[], options: SpawnSyncOptions) {
  console.log(`Building ${folder}…`);
  const {status, stdout, stderr, error} = spawnSync(command, args, {...options, timeout: LIMIT});
  if (status !== 0) throw new Error(`Building ${folder} failed: ${error ?? ''}\n${stdout}${stderr}`);
}

/** `withGallery` includes the gallery of widgets and the benchmarks that run in the client (`app/gallery/`). */
export const buildClient = (folder: string, withGallery: boolean) =>
  build(folder, 'node', ['scripts/build.mjs', 'web', folder], {
    env: {...process.env, EXPO_PUBLIC_SERVER_URL: '', EXPO_PUBLIC_GALLERY: withGallery ? '1' : ''},
  });
