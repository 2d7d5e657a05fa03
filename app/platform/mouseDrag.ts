/** In browsers a held mouse moves what lies sideways. */
export const letMouseDrag = () => {};

/** For a scroll view that a mouse leaves where it is. */
export const undragged: object = {};
