/** What a browser can load for each `picked:` address: a data URL, and after the upload the picture's web URL. */
export const pickedPictures = new Map<string, string>();

/** The attribute that holds a picture's `picked:` address. */
export const PICKED_ATTRIBUTE = 'data-picked';
export const isPicked = (address: unknown) => String(address).startsWith('picked:');
export const addressOf = (picture: Element) => picture.getAttribute(PICKED_ATTRIBUTE) ?? picture.getAttribute('src');

export function showPicked(picture: Element, address = picture.getAttribute(PICKED_ATTRIBUTE) ?? '') {
  const known = pickedPictures.get(address);
  picture.setAttribute(PICKED_ATTRIBUTE, address);
  // a picture that shows already keeps its `src`, so that it doesn't flicker
  if (known && !picture.getAttribute('src')?.startsWith('data:')) picture.setAttribute('src', known);
  picture.classList.toggle('waiting', !known?.startsWith('http'));
}

export function registerPickedPicture(address: string, picture: string) {
  pickedPictures.set(address, picture);
  for (const shown of document.querySelectorAll(`[${PICKED_ATTRIBUTE}="${address}"]`)) showPicked(shown);
}
