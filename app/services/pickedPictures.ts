import {PERSIST_KEY_PREFIX} from '@/app/environment';
import type {PickedImage} from '@/app/platform/imagePicker';
import {keyValueStore} from '@/app/platform/keyValueStore';
import {generateUUID} from '@/packages/common/ids';
import {PICKED} from '@/packages/content/model/feed/drafts';
import {uploadFile} from './upload';

// A picked file is lost when the page closes or the system cleans up. So the picture is stored here, and the text
// refers to it by an address of our own ("picked:…") until it is uploaded.
const ADDRESS = new RegExp(`${PICKED}[0-9a-f]{32}`, 'g');
const keyOf = (address: string) => PERSIST_KEY_PREFIX + address;

/** For each "picked:…" address: the picture as a `data:` URI, or its web address once it is uploaded. */
const known = new Map<string, string>();
const isUploaded = (picture?: string) => picture?.startsWith('http') === true;

export const isPickedAddress = (address?: string): address is string => address?.search(ADDRESS) === 0;
export const pickedAddressesIn = (text: string): string[] => [...new Set(text.match(ADDRESS))];

/** A text as it is saved: uploaded pictures have their web address. */
export const withUploadedUrls = (text: string): string =>
  text.replace(ADDRESS, address => (isUploaded(known.get(address)) ? known.get(address)! : address));

/** `withUploadedUrls` for all fields of an object. */
export const withUploadedUrlsIn = <T extends object>(saved: T): T =>
  JSON.parse(withUploadedUrls(JSON.stringify(saved)));

/** A text as this device can show it: pictures that aren't uploaded are `data:` URIs. */
export const withPictureData = (text: string): string =>
  text.replace(ADDRESS, address => known.get(address) ?? address);

async function remember(address: string, picture: string) {
  known.set(address, picture);
  // if the storage is full, the picture can still be uploaded
  await keyValueStore.set(keyOf(address), picture).catch(error => console.warn('No picture was kept', error?.name));
}

/** Stores a picked picture; returns its address, which stays valid after a restart. */
export async function storePicture({mime, data}: PickedImage): Promise<string> {
  if (!data) throw new Error('The picker gave no picture');
  const address = `${PICKED}${generateUUID()}`;
  await remember(address, `data:${mime};base64,${data}`);
  return address;
}

/** Undefined if the picture is on another device. */
export async function findPicture(address: string): Promise<string | undefined> {
  const picture = known.get(address) ?? (await keyValueStore.get(keyOf(address)));
  if (picture) known.set(address, picture);
  return picture;
}

/**
 * Whether `saved` still refers to a picture of this device by its "picked:…" address. `loadStoredPictures` must first
 * load the pictures of earlier runs.
 */
export const hasPendingUploads = (saved: object): boolean =>
  pickedAddressesIn(JSON.stringify(saved)).some(address => known.has(address));
export const loadStoredPictures = (saved: object) =>
  Promise.all(pickedAddressesIn(JSON.stringify(saved)).map(findPicture));

/**
 * Deletes pictures that no text on the device uses. Only for the app's start: later, an open editor could undo the
 * removal of a picture.
 */
export async function deleteUnusedPictures(readTexts: () => Promise<string>): Promise<void> {
  const kept = (await keyValueStore.keys()).filter(key => key.startsWith(keyOf(PICKED)));
  if (!kept.length) return;
  const named = new Set(pickedAddressesIn(await readTexts()));
  const unnamed = kept.filter(key => !named.has(key.slice(PERSIST_KEY_PREFIX.length)));
  await keyValueStore.remove(unnamed);
}

const uploads = new Map<string, Promise<string>>();
const watchers = new Map<string, (percent: number) => void>();

async function upload(address: string): Promise<string> {
  const picture = await findPicture(address);
  if (!picture) throw new Error('Another device has the picture');
  if (isUploaded(picture)) return picture;
  const [, mime, kind] = /^data:(image\/(\w+))/.exec(picture) ?? [];
  const {savedPos} = await uploadFile({
    fileUri: picture,
    mime,
    fileName: `picture.${kind}`,
    onProgress: ({percent}) => watchers.get(address)?.(percent),
  });
  await remember(address, savedPos);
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

/** Uploads the pictures in `saved` as far as possible: other devices can only load uploaded ones. */
export const uploadPictures = (saved: object) =>
  Promise.allSettled(pickedAddressesIn(JSON.stringify(saved)).map(address => uploadPicture(address)));
