/** Before a field is emptied that keeps the focus. */
export const emptyField = (_field: unknown) => {};
