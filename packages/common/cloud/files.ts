import {getOwnValue} from '../getOwnValue';
import {library} from './library';

export interface FileSource {
  /** The path of a file on the device, or a web URL, which is only recorded and not uploaded. */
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
  getOwnValue(mimeTypes, uri.slice(uri.lastIndexOf('.') + 1)) ?? 'text/plain';

/** On phones `FormData` reads the file at a URL by itself, also at a `data:` URL, and accepts no other content. */
const readsUrls = () => 'getParts' in FormData.prototype;

export async function cloudFile({fileUri, fileName, platform, mime}: FileSource) {
  const AV = await library();
  const name = fileName || fileUri.slice(fileUri.lastIndexOf('/') + 1);
  if (/^https?:\/\//.test(fileUri)) return AV.File.withURL(name, fileUri);
  // a file picked in a browser is in memory, and only this page can read its URL
  if (/^(blob|data):/.test(fileUri) && !readsUrls()) {
    const content = await (await fetch(fileUri)).blob();
    return new AV.File(name, content, mime || content.type || getMimeTypeByUri(fileUri));
  }
  const type = mime || getMimeTypeByUri(fileUri);
  const uri = platform === 'ios' && !fileUri.startsWith('file://') ? `file://${fileUri}` : fileUri;
  return new AV.File(name, {blob: {uri, name, type}}, type);
}
