import {browserStorage} from './browserStorage';

type Folder = `/wexa/${string}/`;

const files = async () => (await browserStorage()).files;

const STORED_FILE = /^\/wexa\//;

/** Blob URLs by stored address. A URL stays valid until the page closes, so each file needs only one. */
const blobUrls = new Map<string, string>();

export const createFolder = (folder: Folder): string => folder;

/** A stored file. Its data isn't a blob, because Safari can't store blobs in private windows. */
interface StoredFile {
  data: ArrayBuffer;
  type: string;
}

async function store(content: Blob, address: string): Promise<string> {
  const stored: StoredFile = {data: await content.arrayBuffer(), type: content.type};
  await (await files()).set(address, stored);
  return address;
}

export const storeFile = async (uri: string, folder: Folder, name: string): Promise<string> =>
  store(await (await fetch(uri)).blob(), folder + name);

export async function readableUrl(address: string): Promise<string> {
  if (!STORED_FILE.test(address)) return address;
  const known = blobUrls.get(address);
  if (known) return known;
  const stored = await (await files()).get<StoredFile | Blob>(address);
  if (!stored) throw new Error('The file is no longer stored');
  // earlier versions stored the blob itself
  const blobUrl = URL.createObjectURL('data' in stored ? new Blob([stored.data], {type: stored.type}) : stored);
  blobUrls.set(address, blobUrl);
  return blobUrl;
}

export const isStoredFile = async (address: string): Promise<boolean> =>
  (await (await files()).names()).includes(address);

export async function downloadFile(url: string, folder: Folder, name: string): Promise<string> {
  const response = await fetch(url);
  if (!response.ok) throw new Error(`The file could not be downloaded: ${response.status}`);
  return store(await response.blob(), folder + name);
}

export async function deleteFilesExcept(wanted: string[]) {
  const table = await files();
  const gone = (await table.names()).filter(name => !wanted.includes(name));
  for (const name of gone) {
    const address = blobUrls.get(name);
    if (address) URL.revokeObjectURL(address);
    blobUrls.delete(name);
  }
  if (gone.length) await table.remove(gone);
}

export const findLostCameraPhoto = async (_time: number, _until?: number): Promise<string | undefined> => undefined;
