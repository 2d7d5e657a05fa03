/** Asks when the page ends, maybe in the middle of a writing, for the texts that aren't written yet, by their keys. */
export const leaveAtEnd = (_unwritten: () => [key: string, text: string][]) => undefined;
