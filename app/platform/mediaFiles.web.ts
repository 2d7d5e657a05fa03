import {browserTables} from './browserTables';

type Folder = `/wexa/${string}/`;

const files = async () => (await browserTables()).files;

const KEPT = /^\/wexa\//;

/** Blob URLs by stored address. A URL stays valid until the page closes, so each file needs only one. */
const addresses = new Map<string, string>();

export const folderFor = (folder: Folder): string => folder;

/** A stored file. Its data isn't a blob, because Safari can't store blobs in private windows. */
interface Kept {
  data: ArrayBuffer;
  type: string;
}

async function store(content: Blob, address: string): Promise<string> {
  const kept: Kept = {data: await content.arrayBuffer(), type: content.type};
  await (await files()).set(address, kept);
  return address;
}

export const storeFile = async (uri: string, folder: Folder, name: string): Promise<string> =>
  store(await (await fetch(uri)).blob(), folder + name);

export async function readableUrl(address: string): Promise<string> {
  if (!KEPT.test(address)) return address;
  const known = addresses.get(address);
  if (known) return known;
  const kept = await (await files()).get<Kept | Blob>(address);
  if (!kept) throw new Error('The file is gone');
  // earlier versions stored the blob itself
  const made = URL.createObjectURL('data' in kept ? new Blob([kept.data], {type: kept.type}) : kept);
  addresses.set(address, made);
  return made;
}

export const isStoredFile = async (address: string): Promise<boolean> =>
  (await (await files()).names()).includes(address);

export async function downloadFile(url: string, folder: Folder, name: string): Promise<string> {
  const response = await fetch(url);
  if (!response.ok) throw new Error(`The file wasn't sent: ${response.status}`);
  return store(await response.blob(), folder + name);
}

export async function deleteFilesExcept(wanted: string[]) {
  const table = await files();
  const gone = (await table.names()).filter(name => !wanted.includes(name));
  for (const name of gone) {
    const address = addresses.get(name);
    if (address) URL.revokeObjectURL(address);
    addresses.delete(name);
  }
  if (gone.length) await table.remove(gone);
}

export const findCameraPhoto = async (_time: number, _until?: number): Promise<string | undefined> => undefined;
