import {AV} from '@/packages/common/cloud/library';

export interface UploadPayload {
  fileUri: string;
  fileName?: string;
  platform?: string;
  /** The field that the file's address is meant for; carried through. */
  propName?: string;
  onProgress?: (event: {loaded: number; total: number; percent: number}) => void;
}

export type Uploaded<P = UploadPayload> = P & {savedPos: string};

const mimeTypes: Record<string, string> = {
  jpg: 'image/jpeg',
  jpeg: 'image/jpeg',
  png: 'image/png',
  gif: 'image/gif',
  mp4: 'video/mp4',
  avi: 'video/avi',
  mp3: 'audio/mpeg',
};

export const getMimeTypeByUri = (uri: string): string => {
  const extension = uri.slice(uri.lastIndexOf('.') + 1);
  return Object.hasOwn(mimeTypes, extension) ? mimeTypes[extension] : 'text/plain';
};

/** Puts a file into the backend's storage; of a web address it only keeps a note. */
export async function uploadFile<P extends UploadPayload>(payload: P): Promise<Uploaded<P>> {
  const {fileUri, onProgress} = payload;
  const name = payload.fileName || fileUri.slice(fileUri.lastIndexOf('/') + 1);
  const file = /^https?:\/\//.test(fileUri) ? AV.File.withURL(name, fileUri) : await localFile(name, payload);
  const saved = await file.save({onprogress: onProgress});
  return {...payload, savedPos: saved.url()};
}

async function localFile(name: string, {fileUri, platform}: UploadPayload) {
  // in the browser a picked file is an address of its memory, which only the browser itself can read
  if (/^(blob|data):/.test(fileUri)) {
    const content = await (await fetch(fileUri)).blob();
    return new AV.File(name, content, content.type || getMimeTypeByUri(fileUri));
  }
  const type = getMimeTypeByUri(fileUri);
  const uri = platform === 'ios' && !fileUri.startsWith('file://') ? `file://${fileUri}` : fileUri;
  return new AV.File(name, {blob: {uri, name, type}}, type);
}

export const batchedUploadFiles = <P extends UploadPayload>({uploadPayloads}: {uploadPayloads: P[]}) =>
  Promise.all(uploadPayloads.map(uploadFile));
