import {lookUp} from '../lookUp';
import {library} from './library';

export interface FileSource {
  /** A file on the device, or a web address, of which only a note is kept. */
  fileUri: string;
  fileName?: string;
  platform?: string;
  mime?: string;
}

const mimeTypes: Record<string, string> = {
  jpg: 'image/jpeg',
  jpeg: 'image/jpeg',
  png: 'image/png',
  gif: 'image/gif',
  mp4: 'video/mp4',
  avi: 'video/avi',
  mp3: 'audio/mpeg',
};

export const getMimeTypeByUri = (uri: string): string =>
  lookUp(mimeTypes, uri.slice(uri.lastIndexOf('.') + 1)) ?? 'text/plain';

/** Forms of phones read whatever an address names, also a `data:` one; they take no other content. */
const readsAddresses = () => 'getParts' in FormData.prototype;

/** A file as the backend library takes it. */
export async function cloudFile({fileUri, fileName, platform, mime}: FileSource) {
  const AV = await library();
  const name = fileName || fileUri.slice(fileUri.lastIndexOf('/') + 1);
  if (/^https?:\/\//.test(fileUri)) return AV.File.withURL(name, fileUri);
  // in the browser a picked file is an address in its memory, which only the browser can read
  if (/^(blob|data):/.test(fileUri) && !readsAddresses()) {
    const content = await (await fetch(fileUri)).blob();
    return new AV.File(name, content, mime || content.type || getMimeTypeByUri(fileUri));
  }
  const type = mime || getMimeTypeByUri(fileUri);
  const uri = platform === 'ios' && !fileUri.startsWith('file://') ? `file://${fileUri}` : fileUri;
  return new AV.File(name, {blob: {uri, name, type}}, type);
}
