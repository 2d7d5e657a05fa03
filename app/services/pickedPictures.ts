import {PERSIST_KEY_PREFIX} from '@/app/environment';
import type {PickedImage} from '@/app/platform/imagePicker';
import {keyValueStore} from '@/app/platform/keyValueStore';
import {generateUUID} from '@/packages/common/ids';
import {PICKED} from '@/packages/content/model/feed/drafts';
import {uploadFile} from './upload';

// A picker's file dies with the page or is cleared by the system. So what it holds is kept here, under an address of
// ours that stands in the text until the backend has the picture.
const ADDRESS = new RegExp(`${PICKED}[0-9a-f]{32}`, 'g');
const keyOf = (address: string) => PERSIST_KEY_PREFIX + address;

/** What each address stands for: the picture itself as a `data:` text, and once it is uploaded its real address. */
const known = new Map<string, string>();
const isUploaded = (picture?: string) => picture?.startsWith('http') === true;

export const isPicked = (address?: string): address is string => address?.search(ADDRESS) === 0;
export const pickedIn = (text: string): string[] => [...new Set(text.match(ADDRESS))];

/** The text as it is saved: with the real address of each picture that has one. */
export const withAddresses = (text: string): string =>
  text.replace(ADDRESS, address => (isUploaded(known.get(address)) ? known.get(address)! : address));

/** The same for all that is saved of a text. */
export const addressed = <T extends object>(saved: T): T => JSON.parse(withAddresses(JSON.stringify(saved)));

/** The text as this device can show it. */
export const withPictures = (text: string): string => text.replace(ADDRESS, address => known.get(address) ?? address);

async function remember(address: string, picture: string) {
  known.set(address, picture);
  // a full device can still upload it
  await keyValueStore.set(keyOf(address), picture).catch(error => console.warn('No picture was kept', error?.name));
}

/** Answers the address under which the picture outlives the page and the run. */
export async function keepPicture({mime, data}: PickedImage): Promise<string> {
  if (!data) throw new Error('The picker gave no picture');
  const address = `${PICKED}${generateUUID()}`;
  await remember(address, `data:${mime};base64,${data}`);
  return address;
}

/** Nothing when another device has it. */
export async function findPicture(address: string): Promise<string | undefined> {
  const picture = known.get(address) ?? (await keyValueStore.get(keyOf(address)));
  if (picture) known.set(address, picture);
  return picture;
}

/** Whether a picture of this device still lacks its real address; `recallPictures` first looks for those of earlier runs. */
export const isWaiting = (saved: object): boolean =>
  pickedIn(JSON.stringify(saved)).some(address => known.has(address));
export const recallPictures = (saved: object) => Promise.all(pickedIn(JSON.stringify(saved)).map(findPicture));

/** Removes what no text on the device names any more. Later in a run an editor may still undo. */
export async function dropUnnamed(readTexts: () => Promise<string>): Promise<void> {
  const kept = (await keyValueStore.keys()).filter(key => key.startsWith(keyOf(PICKED)));
  if (!kept.length) return;
  const named = new Set(pickedIn(await readTexts()));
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

/** Uploads a picture once, whoever asks; it goes on when the page that asked has closed. */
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

/** Uploads the pictures of what is saved of a text, as far as they can be: other devices have no others. */
export const uploadPictures = (saved: object) =>
  Promise.allSettled(pickedIn(JSON.stringify(saved)).map(address => uploadPicture(address)));
