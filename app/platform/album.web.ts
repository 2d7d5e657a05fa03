/** A browser has no album: the picture becomes a download. */
export async function saveToAlbum(fileUri: string) {
  const link = document.createElement('a');
  link.href = fileUri;
  link.download = 'WEXA.png';
  link.click();
}
