type Reader = (localUri: string) => Promise<string>;

let read: Reader = async localUri => localUri;

/**
 * Sets how to find the current path of a saved file: on phones the app's folder may move, and in browsers a `blob:` URL
 * ends with its page.
 */
export function readFilesWith(reader: Reader) {
  read = reader;
}

export const readableFile: Reader = localUri => read(localUri);
