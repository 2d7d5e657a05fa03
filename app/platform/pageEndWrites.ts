/** In browsers, stores the texts that `unwritten` returns when the page ends. Phones don't need this. */
export const writeAtPageEnd = (_unwritten: () => [key: string, text: string][]) => undefined;
