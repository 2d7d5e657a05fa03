/** What those addresses stand for that only the application knows: pictures that aren't uploaded yet. */
export const pictures = new Map<string, string>();

/** The attribute of a picture in the text that holds its address there. */
export const ADDRESS = 'data-picked';
export const isPicked = (address: unknown) => String(address).startsWith('picked:');
export const addressOf = (picture: Element) => picture.getAttribute(ADDRESS) ?? picture.getAttribute('src');

export function showPicked(picture: Element, address = picture.getAttribute(ADDRESS) ?? '') {
  const known = pictures.get(address);
  picture.setAttribute(ADDRESS, address);
  // one that has come keeps what it shows: nothing flickers
  if (known && !picture.getAttribute('src')?.startsWith('data:')) picture.setAttribute('src', known);
  picture.classList.toggle('waiting', !known?.startsWith('http'));
}

export function knowPicture(address: string, picture: string) {
  pictures.set(address, picture);
  for (const shown of document.querySelectorAll(`[${ADDRESS}="${address}"]`)) showPicked(shown);
}
