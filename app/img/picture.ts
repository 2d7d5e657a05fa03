/** What `require` gives for a picture: its number on a phone, its address in the browser. */
export type Picture = number | {uri: string; width: number; height: number};

/** The browser doesn't choose among sizes, so it always gets the sharp one. */
export const picture = (asset: Picture): Picture =>
  typeof asset === 'object' && asset.uri ? {...asset, uri: asset.uri.replace(/\.png$/, '@3x.png')} : asset;
