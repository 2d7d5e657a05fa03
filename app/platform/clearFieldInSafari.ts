/** Called before a focused field is cleared. Does nothing: only Safari needs it. */
export const clearFieldInSafari = (_field: unknown) => {};
