/** In browsers, saves the texts that aren't written yet when the page ends. */
export const writeAtPageEnd = (_unwritten: () => [key: string, text: string][]) => undefined;
