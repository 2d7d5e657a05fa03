type FileLocator = (localUri: string) => Promise<string>;

let locate: FileLocator = async localUri => localUri;

/**
 * Sets the function that finds a saved file's current URL: on phones the app's folder may move, and in browsers a
 * `blob:` URL is only valid until its page is closed.
 */
export function setFileLocator(locator: FileLocator) {
  locate = locator;
}

export const locateFile: FileLocator = localUri => locate(localUri);
