/** Saves a picture from the device's files to the album. Fails without the permission. */
export async function saveToAlbum(fileUri: string) {
  const {Asset, requestPermissionsAsync} = await import('expo-media-library');
  const {granted} = await requestPermissionsAsync(true, []);
  if (!granted) throw new Error('The permission to write to the album is missing');
  await Asset.create(fileUri);
}
