/** Called before a focused field is emptied. Only Safari needs it. */
export const emptyField = (_field: unknown) => {};
