/** The beginning of a longer text, with dots. */
export const trimString = (text: string | null | undefined, length: number): string => {
  const letters = Array.from(text ?? '');
  return letters.length > length ? `${letters.slice(0, length).join('')}...` : (text ?? '');
};
