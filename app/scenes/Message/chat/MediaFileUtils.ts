import {createFolder, downloadFile, isStoredFile, storeFile} from '@/app/platform/mediaFiles';
import {secureUrl} from '@/app/platform/webUrl';
import {generateUUID} from '@/packages/common/ids';
import {msgTypes} from '@/packages/messaging/MessengerConstants';

const folders = {
  [msgTypes.MSG_IMAGE]: '/wexa/image/',
  [msgTypes.MSG_AUDIO]: '/wexa/audio/',
  [msgTypes.MSG_VIDEO]: '/wexa/video/',
} as const;

type MediaType = keyof typeof folders;

export const fileNameOf = (address: string) => address.slice(address.lastIndexOf('/') + 1);

export const getMediaDir = (type: MediaType): string => createFolder(folders[type]);

/** Downloads a file unless it is stored already. Returns where it is stored. */
export async function downloadMediaWithUrl(url: string, type: MediaType): Promise<string> {
  const folder = folders[type];
  const name = fileNameOf(new URL(url).pathname);
  return (await isStoredFile(folder + name)) ? folder + name : downloadFile(secureUrl(url), folder, name);
}

const ending = (name: string, mime: string) => /\.\w+$/.exec(name)?.[0] ?? `.${mime.split('/')[1]}`;

/** Copies a picked file into the app's storage, because the picker deletes its own file later. */
export const storePickedFile = (path: string, mime: string, type: MediaType): Promise<string> =>
  storeFile(path, folders[type], generateUUID() + ending(fileNameOf(path), mime));
