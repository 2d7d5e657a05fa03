type Reader = (localUri: string) => Promise<string>;

let read: Reader = async localUri => localUri;

/** Says where a kept file can be read now: the application's folder moves, and a page's own addresses die with it. */
export function readFilesWith(reader: Reader) {
  read = reader;
}

export const readableFile: Reader = localUri => read(localUri);
