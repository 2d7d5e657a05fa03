const INDENT = ' '.repeat(5);

/** A long text: its paragraphs stand apart and begin with a few blanks. */
export const paragraphs = (text: string): string =>
  text
    .trim()
    .split('\n')
    .map(paragraph => INDENT + paragraph)
    .join('\n\n');
