import {Directory, File, Paths} from 'expo-file-system';

/** Relative to the folder of the app's documents. */
type Folder = `/wexa/${string}/`;

/** The app's folder moves with each update, so stored addresses don't include it. */
const fileAt = (address: string) => new File(Paths.document, ...address.split('/').filter(Boolean));

const STORED_FILE = /\/wexa\/\w+\/[^/]+$/;

const storedPart = (address: string) => STORED_FILE.exec(address)?.[0];

/** Creates the folder if it is missing, and returns its URI. */
export function createFolder(folder: Folder): string {
  const directory = new Directory(Paths.document, ...folder.split('/').filter(Boolean));
  directory.create({intermediates: true, idempotent: true});
  return directory.uri;
}

/** Copies a file that may be deleted at any time, for instance from a cache. Returns the address of the copy. */
export async function storeFile(uri: string, folder: Folder, name: string): Promise<string> {
  createFolder(folder);
  await new File(uri).copy(fileAt(folder + name), {overwrite: true});
  return folder + name;
}

/** The present URI of a stored file. Other addresses are returned unchanged. */
export async function readableUrl(address: string): Promise<string> {
  const stored = storedPart(address);
  return stored ? fileAt(stored).uri : address;
}

export async function isStoredFile(address: string): Promise<boolean> {
  return fileAt(address).exists;
}

/** Downloads into a temporary file first, so that a failed download stores nothing. */
export async function downloadFile(url: string, folder: Folder, name: string): Promise<string> {
  createFolder(folder);
  const part = fileAt(`${folder}${name}.part`);
  if (part.exists) part.delete();
  await File.downloadFileAsync(url, part);
  await part.move(fileAt(folder + name), {overwrite: true});
  return folder + name;
}

/**
 * Finds the photo that the camera saved for the picker between `time` and `until`. The picker deletes this file when it
 * returns its own copy, so the file is only left if Android ended the app before.
 */
export async function findLostCameraPhoto(time: number, until = Number.POSITIVE_INFINITY): Promise<string | undefined> {
  const folder = new Directory(Paths.cache, 'ImagePicker');
  if (!folder.exists) return undefined;
  const photos = folder.list().filter((file): file is File => {
    const {size, modificationTime} = file instanceof File ? file.info() : {};
    const takenAt = modificationTime ?? 0;
    return Boolean(size) && takenAt > time && takenAt < until;
  });
  return photos[0]?.uri;
}

/** Deletes all stored files except those at `addresses`. */
export async function deleteFilesExcept(addresses: string[]) {
  const wanted = new Set(addresses.map(storedPart));
  const root = new Directory(Paths.document, 'wexa');
  if (!root.exists) return;
  for (const folder of root.list()) {
    if (!(folder instanceof Directory)) continue;
    for (const file of folder.list()) if (!wanted.has(`/wexa/${folder.name}/${file.name}`)) file.delete();
  }
}
