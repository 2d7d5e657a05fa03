type Reader = (localUri: string) => Promise<string>;

let read: Reader = async localUri => localUri;

/**
 * Sets the function that finds a saved file's current URL: on phones the app's folder may move, and in browsers a
 * `blob:` URL is only valid until its page is closed.
 */
export function readFilesWith(reader: Reader) {
  read = reader;
}

export const readableFile: Reader = localUri => read(localUri);
