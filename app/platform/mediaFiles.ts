import {Directory, File, Paths} from 'expo-file-system';

/** Below the folder of the application's documents. */
type Folder = `/wexa/${string}/`;

/** The application's folder moves with each update, so it isn't part of what is remembered. */
const fileAt = (address: string) => new File(Paths.document, ...address.split('/').filter(Boolean));

const KEPT = /\/wexa\/\w+\/[^/]+$/;

const keptPart = (address: string) => KEPT.exec(address)?.[0];

/** Makes the folder if there is none. */
export function folderFor(folder: Folder): string {
  const directory = new Directory(Paths.document, ...folder.split('/').filter(Boolean));
  directory.create({intermediates: true, idempotent: true});
  return directory.uri;
}

/** Copies a file that its owner may clear away at any time; answers under which address it is kept. */
export async function keepFile(uri: string, folder: Folder, name: string): Promise<string> {
  folderFor(folder);
  await new File(uri).copy(fileAt(folder + name), {overwrite: true});
  return folder + name;
}

/** Where a kept file can be read now; other addresses stay. */
export async function readableAddress(address: string): Promise<string> {
  const kept = keptPart(address);
  return kept ? fileAt(kept).uri : address;
}

export async function isKept(address: string): Promise<boolean> {
  return fileAt(address).exists;
}

/** Stores a whole, good answer or nothing. */
export async function downloadFile(url: string, folder: Folder, name: string): Promise<string> {
  folderFor(folder);
  const part = fileAt(`${folder}${name}.part`);
  if (part.exists) part.delete();
  await File.downloadFileAsync(url, part);
  await part.move(fileAt(folder + name), {overwrite: true});
  return folder + name;
}

/** The photo that the camera left for the picker between these times; what the picker has handed over is gone there. */
export async function photoSince(time: number, until = Number.POSITIVE_INFINITY): Promise<string | undefined> {
  const folder = new Directory(Paths.cache, 'ImagePicker');
  if (!folder.exists) return undefined;
  const photos = folder.list().filter((file): file is File => {
    const {size, modificationTime} = file instanceof File ? file.info() : {};
    const takenAt = modificationTime ?? 0;
    return Boolean(size) && takenAt > time && takenAt < until;
  });
  return photos[0]?.uri;
}

/** Deletes all kept files but these. */
export async function keepOnly(addresses: string[]) {
  const wanted = new Set(addresses.map(keptPart));
  const root = new Directory(Paths.document, 'wexa');
  if (!root.exists) return;
  for (const folder of root.list()) {
    if (!(folder instanceof Directory)) continue;
    for (const file of folder.list()) if (!wanted.has(`/wexa/${folder.name}/${file.name}`)) file.delete();
  }
}
