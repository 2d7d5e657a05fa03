/** The first `length` characters of a text; "..." follows if there are more. */
export const trimString = (text: string | null | undefined, length: number): string => {
  const letters = Array.from(text ?? '');
  return letters.length > length ? `${letters.slice(0, length).join('')}...` : (text ?? '');
};
