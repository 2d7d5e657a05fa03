/** In browsers a held mouse moves what lies sideways. */
export const letMouseDrag = () => {};
