import {PERSIST_KEY_PREFIX} from '@/app/environment';
import type {PickedImage} from '@/app/platform/imagePicker';
import {keyValueStore} from '@/app/platform/keyValueStore';
import {generateUUID} from '@/packages/common/ids';
import {PICKED_PICTURE_PREFIX} from '@/packages/content/model/feed/drafts';
import {uploadFile} from './upload';

// A picked file is lost when the page closes or the system cleans up. So the picture is copied into `keyValueStore`,
// and the text refers to the copy by an address of our own ("picked:…") until the picture is uploaded.
const ADDRESS = new RegExp(`${PICKED_PICTURE_PREFIX}[0-9a-f]{32}`, 'g');
const keyOf = (address: string) => PERSIST_KEY_PREFIX + address;

/** For each "picked:…" address: the picture as a `data:` URI, or its URL once it is uploaded. */
const pictures = new Map<string, string>();
const isUploaded = (picture?: string) => picture?.startsWith('http') === true;

/** Whether an address refers to a picture that was picked and stored on a device ("picked:…"). */
export const isPickedAddress = (address?: string): address is string => address?.search(ADDRESS) === 0;
export const pickedAddressesIn = (text: string): string[] => [...new Set(text.match(ADDRESS))];

/** Replaces the "picked:…" addresses of uploaded pictures by their URLs. */
export const withUploadedUrls = (text: string): string =>
  text.replace(ADDRESS, address => (isUploaded(pictures.get(address)) ? pictures.get(address)! : address));

/** `withUploadedUrls` for all fields of an object. */
export const withUploadedUrlsIn = <T extends object>(saved: T): T =>
  JSON.parse(withUploadedUrls(JSON.stringify(saved)));

/** Replaces all "picked:…" addresses by something that this device can show: the picture's URL or its `data:` URI. */
export const withPictureData = (text: string): string =>
  text.replace(ADDRESS, address => pictures.get(address) ?? address);

async function storeUnder(address: string, picture: string) {
  pictures.set(address, picture);
  // if the storage is full, the picture can still be uploaded from memory
  await keyValueStore
    .set(keyOf(address), picture)
    .catch(error => console.warn('A picked picture was not stored', error?.name));
}

/** Stores a picked picture; returns its address, which stays valid after a restart. */
export async function storePicture({mime, data}: PickedImage): Promise<string> {
  if (!data) throw new Error('The picker returned no picture data');
  const address = `${PICKED_PICTURE_PREFIX}${generateUUID()}`;
  await storeUnder(address, `data:${mime};base64,${data}`);
  return address;
}

/**
 * Returns the picture as a `data:` URI, or its URL once it is uploaded. Undefined if the picture is on another device.
 */
export async function findPicture(address: string): Promise<string | undefined> {
  const picture = pictures.get(address) ?? (await keyValueStore.get(keyOf(address)));
  if (picture) pictures.set(address, picture);
  return picture;
}

/**
 * Whether an object still contains the "picked:…" address of a picture on this device. Call `loadStoredPictures` first:
 * it loads pictures that were stored before the app start.
 */
export const hasPendingUploads = (saved: object): boolean =>
  pickedAddressesIn(JSON.stringify(saved)).some(address => pictures.has(address));
export const loadStoredPictures = (saved: object) =>
  Promise.all(pickedAddressesIn(JSON.stringify(saved)).map(findPicture));

/**
 * Deletes pictures that no text on the device uses. Call it only at the app start: later, a user could undo the removal
 * of a picture in an open editor.
 */
export async function deleteUnusedPictures(readTexts: () => Promise<string>): Promise<void> {
  const storedKeys = (await keyValueStore.keys()).filter(key => key.startsWith(keyOf(PICKED_PICTURE_PREFIX)));
  if (!storedKeys.length) return;
  const usedAddresses = new Set(pickedAddressesIn(await readTexts()));
  const unusedKeys = storedKeys.filter(key => !usedAddresses.has(key.slice(PERSIST_KEY_PREFIX.length)));
  await keyValueStore.remove(unusedKeys);
}

const uploads = new Map<string, Promise<string>>();
const watchers = new Map<string, (percent: number) => void>();

async function upload(address: string): Promise<string> {
  const picture = await findPicture(address);
  if (!picture) throw new Error('The picture is not on this device');
  if (isUploaded(picture)) return picture;
  const [, mime, kind] = /^data:(image\/(\w+))/.exec(picture) ?? [];
  const {savedPos} = await uploadFile({
    fileUri: picture,
    mime,
    fileName: `picture.${kind}`,
    onProgress: ({percent}) => watchers.get(address)?.(percent),
  });
  await storeUnder(address, savedPos);
  return savedPos;
}

/** Uploads a picture once, even for several callers, and continues after the page has closed. */
export function uploadPicture(address: string, onProgress?: (percent: number) => void): Promise<string> {
  if (onProgress) watchers.set(address, onProgress);
  const running = uploads.get(address);
  if (running) return running;
  const begun = upload(address).finally(() => {
    uploads.delete(address);
    watchers.delete(address);
  });
  uploads.set(address, begun);
  return begun;
}

/** Uploads the pictures in an object, because other devices can't load them otherwise. Failed uploads are ignored. */
export const uploadPictures = (saved: object) =>
  Promise.allSettled(pickedAddressesIn(JSON.stringify(saved)).map(address => uploadPicture(address)));
