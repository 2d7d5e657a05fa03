import {downloadFile, folderFor, isKept, keepFile} from '@/app/platform/mediaFiles';
import {safeAddress} from '@/app/platform/webAddress';
import {generateUUID} from '@/packages/common/ids';
import {msgTypes} from '@/packages/messaging/MessengerConstants';

const folders = {
  [msgTypes.MSG_IMAGE]: '/wexa/image/',
  [msgTypes.MSG_AUDIO]: '/wexa/audio/',
  [msgTypes.MSG_VIDEO]: '/wexa/video/',
} as const;

type MediaType = keyof typeof folders;

export const fileNameOf = (address: string) => address.slice(address.lastIndexOf('/') + 1);

/** Where files of such messages lie. */
export const getMediaDir = (type: MediaType): string => folderFor(folders[type]);

/** The file behind an address, fetched once; answers where it is kept. */
export async function downloadMediaWithUrl(url: string, type: MediaType): Promise<string> {
  const folder = folders[type];
  const name = fileNameOf(new URL(url).pathname);
  return (await isKept(folder + name)) ? folder + name : downloadFile(safeAddress(url), folder, name);
}

const ending = (name: string, mime: string) => /\.\w+$/.exec(name)?.[0] ?? `.${mime.split('/')[1]}`;

/** Keeps what was picked, before the picker's own file goes. */
export const keepPicked = (path: string, mime: string, type: MediaType): Promise<string> =>
  keepFile(path, folders[type], generateUUID() + ending(fileNameOf(path), mime));
