/** In browsers, lets the user scroll horizontal strips by dragging with the mouse. */
export const enableMouseDrag = () => {};
