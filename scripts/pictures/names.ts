/**
 * The export name of a picture's file: its pieces with a capital each. The house's own name
 * stays in small letters; what can't begin a name as it is gets "Icon" before it.
 */
export function exportName(file: string): string {
  const name = file
    .split('_')
    .filter(Boolean)
    .map(piece => (piece.startsWith('wexa') ? piece : piece[0].toUpperCase() + piece.slice(1)))
    .join('');
  return /^[a-z0-9]/.test(name) ? `Icon${name}` : name;
}
