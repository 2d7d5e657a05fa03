const INDENT = ' '.repeat(5);

export const indentParagraphs = (text: string): string =>
  text
    .trim()
    .split('\n')
    .map(paragraph => INDENT + paragraph)
    .join('\n\n');
