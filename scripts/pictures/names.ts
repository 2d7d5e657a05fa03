/**
 * The export name for a picture's file: `more_black` becomes `MoreBlack`, but "wexa" stays in small letters. A name
 * that would begin with a small letter or a digit gets "Icon" in front.
 */
export function exportNameFor(file: string): string {
  const name = file
    .split('_')
    .filter(Boolean)
    .map(piece => (piece.startsWith('wexa') ? piece : piece[0].toUpperCase() + piece.slice(1)))
    .join('');
  return /^[a-z0-9]/.test(name) ? `Icon${name}` : name;
}
