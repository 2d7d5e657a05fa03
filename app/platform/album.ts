/** Puts a picture that lies on the device into the album; fails when that isn't allowed. */
export async function saveToAlbum(fileUri: string) {
  const {Asset, requestPermissionsAsync} = await import('expo-media-library');
  const {granted} = await requestPermissionsAsync(true, []);
  if (!granted) throw new Error('The album may not be written to');
  await Asset.create(fileUri);
}
